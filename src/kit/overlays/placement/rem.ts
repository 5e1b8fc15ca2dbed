/** The font size is read afresh each time, so that a change of it counts at once. */
function rootFontSize(): number {
  return parseFloat(getComputedStyle(document.documentElement).fontSize);
}

export function remToPx(rem: number): number {
  return rem * rootFontSize();
}

export function pxToRem(px: number): number {
  return px / rootFontSize();
}
