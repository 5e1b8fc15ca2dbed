import { css, type CSSResult } from 'lit';

const touch = window.matchMedia('(hover: none) and (pointer: coarse)');

/** Whether fingers are the only pointer; such devices get no hover looks. */
export function isTouchDevice(): boolean {
  return touch.matches;
}

/** The root font size is read afresh each time, so that a change of it counts at once. */
function rootFontSize(): number {
  return parseFloat(getComputedStyle(document.documentElement).fontSize);
}

export function remToPx(rem: number): number {
  return rem * rootFontSize();
}

export function pxToRem(px: number): number {
  return px / rootFontSize();
}

const safe = ['http:', 'https:', 'mailto:', 'tel:'];

/** Loads an address in this window. Others than web, mail and telephone addresses could run as code and are refused. */
export function setWindowLocationHRef(url: string): void {
  const target = URL.parse(url, document.baseURI);
  if (target && (safe.includes(target.protocol) || target.origin === window.location.origin)) {
    window.location.href = target.href;
  } else {
    console.warn(`The address "${url}" is not opened: it is neither a web, mail nor telephone address.`);
  }
}

/** Styles of an enlarged touch area around the selector. Such areas are switched off. */
export function interactiveAreaStyles(_selector = ':host'): CSSResult {
  return css``;
}
