import { outward } from '../placement/surroundings';

/*
 * Everything that floats over the page is drawn in the browser's top layer, where no ancestor can cut it off or move
 * it. The top layer ignores the z-index and knows only the order of entry. So every element enters it through this
 * file, which keeps the order that the z-index asks for: the higher one above the lower one, of two equal ones the
 * later one on top, and an element inside a floating one directly above that one.
 */

interface Entry {
  element: HTMLElement;
  level: number;
  /** Grows with each entry: of two elements on the same level, the one with the higher number is on top. */
  turn: number;
}

/** From the bottom to the top, as the browser draws them. */
const entries: Entry[] = [];
let turns = 0;

/** The entry and those it lies in, the outermost first. */
function chain(entry: Entry): Entry[] {
  const found = [entry];
  for (let at = outward(entry.element); at; at = outward(at)) {
    const around = entries.find(({ element }) => element === at);
    if (around) found.unshift(around);
  }
  return found;
}

function isAbove(upper: Entry, lower: Entry): boolean {
  const ups = chain(upper);
  const lows = chain(lower);
  const fork = ups.findIndex((entry, depth) => entry !== lows[depth]);
  const up = ups[fork];
  const low = lows[fork];
  if (!up) return false;
  if (!low) return true;
  return up.level === low.level ? up.turn > low.turn : up.level > low.level;
}

function isShown(element: HTMLElement): boolean {
  return element.matches(':popover-open');
}

/** Draws a fixed element above the page, at the level that its z-index names. Entering again brings it to the front. */
export function enterTopLayer(element: HTMLElement): void {
  leaveTopLayer(element);
  if (!element.isConnected || !('showPopover' in element)) return;
  element.popover = 'manual';
  const level = parseInt(getComputedStyle(element).zIndex, 10) || 0;
  const entry = { element, level, turn: ++turns };
  const above = entries.findIndex((other) => isAbove(other, entry));
  const place = above < 0 ? entries.length : above;
  entries.splice(place, 0, entry);
  element.showPopover();
  for (const { element: upper } of entries.slice(place + 1)) {
    if (!isShown(upper)) continue;
    upper.hidePopover();
    upper.showPopover();
  }
}

/** Puts the element back into the page, where its own styles hide or show it. */
export function leaveTopLayer(element: HTMLElement): void {
  const place = entries.findIndex((entry) => entry.element === element);
  if (place < 0) return;
  entries.splice(place, 1);
  if (isShown(element)) element.hidePopover();
}
