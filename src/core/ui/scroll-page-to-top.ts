/** Scrolls the page to its top. The frame around the pages scrolls, not the window. */
export function scrollPageToTop(): void {
  document.querySelector('#parent-page > .page')?.scrollTo({ top: 0 });
}
