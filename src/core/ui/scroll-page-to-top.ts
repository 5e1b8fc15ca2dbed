/** Scrolls the page to its top. The frame around the pages scrolls, not the window; a low one scrolls as a whole. */
export function scrollPageToTop(): void {
  const frame = document.querySelector('#parent-page');
  for (const scroller of [frame, frame?.querySelector(':scope > .page')]) scroller?.scrollTo({ top: 0 });
}
