/**
 * The control by which people leave what covers the page without doing anything, such as its "Cancel". Its owner marks it
 * by the attribute `closes`.
 */
export function wayOut(cover: Element): HTMLElement | undefined {
  const controls = cover.querySelectorAll<HTMLElement>('[closes]:not([disabled])');
  return [...controls].find((control) => control.checkVisibility({ visibilityProperty: true }));
}
