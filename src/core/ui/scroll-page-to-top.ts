/** Shows the beginning of the page again: the frame around the pages scrolls, not the window. */
export function scrollPageToTop(): void {
  document.querySelector('#parent-page > .page')?.scrollTo({ top: 0 });
}
