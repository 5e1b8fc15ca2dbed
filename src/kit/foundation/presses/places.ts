import { controls } from '../finger-aim';

/*
 * Remembers where everything in sight has been for the last moments, so that a press can be compared with what its
 * author has seen. It looks only while the page changes.
 */

/** How long it remembers, in milliseconds: longer than presses take that belong together. */
const memory = 2000;

/** The time between two looks at a page that is moving. */
const pace = 100;

/** How long it goes on looking at a page that has come to rest: a dialog may begin to slide only after a while. */
const patience = 500;

type Boxes = ReadonlyMap<Element, DOMRect>;

/** What was in sight from one moment until the next look; the last one counts until now. */
const looks: { from: number; boxes: Boxes }[] = [];

let isLookDue = false;
let changedAt = -Infinity;
let isMovedByHand = false;
/** The size of the window at the last look. A press can come before the browser tells that it has changed. */
let windowSize = '';
const currentSize = (): string => `${window.innerWidth} ${window.innerHeight}`;
/** Until something can be pressed for the first time. Whoever presses that can have meant nothing else. */
let isEmpty = true;

function isInWindow({ left, top, right, bottom }: DOMRect): boolean {
  return right > 0 && bottom > 0 && left < window.innerWidth && top < window.innerHeight;
}

/** Whether something in an element outside the window may still lie in it, because it is higher than the element. */
function reachesIn(element: Element, { x, y, width }: DOMRect): boolean {
  const { clientHeight, scrollHeight } = element;
  if (scrollHeight <= clientHeight || getComputedStyle(element).overflowY !== 'visible') return false;
  return isInWindow(new DOMRect(x, y, width, scrollHeight));
}

function isDrawn(element: Element): boolean {
  return element.checkVisibility({ visibilityProperty: true }) || getComputedStyle(element).display === 'contents';
}

/** Leaves out what lies in an element outside the window: lists can have thousands of entries. */
function collect(parent: Element, boxes: Map<Element, DOMRect>): Map<Element, DOMRect> {
  for (const element of parent.children) {
    const box = element.getBoundingClientRect();
    const hasArea = box.width > 0 && box.height > 0;
    if ((hasArea && !isInWindow(box) && !reachesIn(element, box)) || !isDrawn(element)) continue;
    if (hasArea) boxes.set(element, box);
    collect(element, boxes);
  }
  return boxes;
}

function hasControl(boxes: Boxes): boolean {
  return [...boxes.keys()].some((element) => element.matches(controls) || element.shadowRoot?.querySelector(controls));
}

function isSame(some: Boxes, others: Boxes): boolean {
  if (some.size !== others.size) return false;
  for (const [element, { x, y, width, height }] of some) {
    const other = others.get(element);
    if (!other || other.x !== x || other.y !== y || other.width !== width || other.height !== height) return false;
  }
  return true;
}

/** The number of the look that counted at a moment. */
function indexAt(moment: number): number {
  const index = looks.findLastIndex(({ from }) => from <= moment);
  return Math.max(index, 0);
}

/** Notes where everything is now, and tells whether anything has changed since the last look. */
function look(): boolean {
  const now = performance.now();
  windowSize = currentSize();
  const boxes = collect(document.body, new Map());
  const last = looks.at(-1);
  if (last && isSame(last.boxes, boxes)) return false;
  // The eye follows what the hand moves.
  if (isMovedByHand || isEmpty) looks.splice(0, looks.length, { from: -Infinity, boxes });
  else looks.push({ from: now, boxes });
  isEmpty &&= !hasControl(boxes);
  looks.splice(0, indexAt(now - memory));
  return true;
}

function keepLooking(): void {
  const now = performance.now();
  if (look()) changedAt = now;
  // What the hand has just begun to move may not have got under way yet.
  else if (now - changedAt >= pace) isMovedByHand = false;
  isLookDue = now - changedAt < patience;
  if (isLookDue) setTimeout(keepLooking, pace);
}

function lookSoon(): void {
  changedAt = performance.now();
  if (isLookDue) return;
  isLookDue = true;
  // After the next frame, when the new layout is there anyway.
  requestAnimationFrame(() => setTimeout(keepLooking));
}

function followHand(): void {
  isMovedByHand = true;
  lookSoon();
}

/** Whatever moves after a button is released was not moved by the hand: it may only have trembled as it pressed. */
function letGo(): void {
  if (isMovedByHand) look();
  isMovedByHand = false;
}

/** Starts to remember. */
export function watchPlaces(): void {
  const changes = { subtree: true, childList: true, attributes: true, characterData: true };
  new MutationObserver(lookSoon).observe(document.body, changes);
  for (const name of ['wheel', 'touchmove']) {
    window.addEventListener(name, followHand, { capture: true, passive: true });
  }
  // Also as a phone is turned, or its keyboard closes under the finger.
  window.addEventListener('resize', lookSoon);
  // The bar beside a list is dragged.
  window.addEventListener('pointermove', ({ buttons }) => void (buttons && followHand()), true);
  window.addEventListener('pointerup', letGo, true);
  lookSoon();
}

/**
 * Whether an element was at a point of the window from one moment on, and nowhere else since an earlier one. Without the
 * earlier one it may have been anywhere before.
 */
export function hasRested(element: Element, x: number, y: number, from: number, earlier = from): boolean {
  const last = looks.at(-1)!;
  if (windowSize !== currentSize()) lookSoon();
  if (!isLookDue && last.from <= earlier) {
    // What changes within elements is not watched. It has to be known before the press itself changes the page.
    last.boxes = collect(document.body, new Map());
    return true;
  }
  const first = indexAt(earlier);
  return looks.slice(first).every(({ boxes }, index) => {
    const box = boxes.get(element);
    if (!box) return (looks[first + index + 1]?.from ?? Infinity) <= from;
    return x >= box.left && x <= box.right && y >= box.top && y <= box.bottom;
  });
}
