import { focusedElement, isInside } from '../../overlays/placement/surroundings';
import { controlOf, elementAt, layerOf, nearestControl, writable } from '../finger-aim';
import { hasRested, watchPlaces } from './places';

/*
 * A press counts for what somebody has read. So whatever opens, moves or takes another's place takes no press until it
 * has been at rest for half a second, and never the rest of a double click. What was there before takes every press at
 * once, and so does what somebody has aimed at: with the pointer in a list that has opened, or with a key that moves the
 * focus. Clicks without a gesture, by script or by assistive technology, always count.
 */

/** How long something has to lie still before it takes a press, in milliseconds. */
const rest = 500;

/**
 * How long the entry of a list has to be there before somebody can have aimed at it, and a dropdown, which only opens its
 * list. Most people know them by heart.
 */
const glance = 150;

/** Two presses within this time belong together. The system's own double click is shorter, but not every hand is. */
const together = 800;

/** How far the pointer may stray between two presses that belong together, in pixels. A finger strays further. */
const stray = (pointerType: string): number => (pointerType === 'touch' ? 24 : 10);

const entry = '[role="option"], [role="menuitem"]';

/** Whether a press only places the cursor: also beside the text, and where an empty field hides what it is typed into. */
function isForText(element: Element): boolean {
  return element.matches(writable) || getComputedStyle(element).cursor === 'text';
}

function stop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** The part of the page itself that an element belongs to: the element, or what draws it. */
function partOfPage(element: Element): Element {
  let part = element;
  for (let root = part.getRootNode(); root instanceof ShadowRoot; root = part.getRootNode()) part = root.host;
  return part;
}

/** The last press by pointer that counted, when the latest came that belongs to it, and the layer that it was for. */
let press: { at: number; latest: number; x: number; y: number; layer: Element | null } | undefined;
let isPressRefused = false;
/** What a finger has been put on, until it is lifted. */
let touched: Element | null | undefined;

/** Whether a press belongs to the last one that counted: the second of a double click, or the third of a quick hand. */
function isFurther({ clientX, clientY, timeStamp: at, pointerType }: PointerEvent): boolean {
  if (!press || at - press.latest >= together) return false;
  return Math.hypot(clientX - press.x, clientY - press.y) <= stray(pointerType);
}

/** Whether somebody can have meant an element with a press at this point. */
function isMeant(element: Element, event: PointerEvent): boolean {
  const { clientX, clientY, timeStamp: at } = event;
  const part = partOfPage(element);
  const { left, top, right, bottom } = part.getBoundingClientRect();
  // A finger may press beside a small control, and some elements draw beyond their own box.
  const x = Math.min(Math.max(clientX, left), right);
  const y = Math.min(Math.max(clientY, top), bottom);
  if (isFurther(event)) {
    // What the first press has closed may have lain over something else.
    return layerOf(element) === press!.layer && hasRested(part, x, y, Math.min(press!.at, at - rest));
  }
  const isWellKnown = element.matches(entry) || part.matches('vx-dropdown');
  return hasRested(part, x, y, at - (isWellKnown ? glance : rest), at - rest);
}

function handlePointerdown(event: PointerEvent): void {
  if (!event.isTrusted || !event.isPrimary) return;
  const { clientX: x, clientY: y, pointerType, timeStamp: at } = event;
  const hit = elementAt(x, y);
  const on = (pointerType === 'touch' && nearestControl(x, y)) || controlOf(hit) || hit;
  touched = pointerType === 'touch' ? on : undefined;
  isPressRefused = !!on && !(hit && isForText(hit)) && !isMeant(on, event);
  if (!isPressRefused) press = { at, latest: at, x, y, layer: layerOf(on) };
  else if (press && isFurther(event)) press.latest = at;
  if (isPressRefused) stop(event);
}

/**
 * A finger clicks only as it is lifted, and then on whatever lies there by now. A mouse clicks on nothing that its button
 * did not go down on.
 */
function checkTouched({ clientX, clientY }: MouseEvent): void {
  const control = nearestControl(clientX, clientY) ?? controlOf(elementAt(clientX, clientY));
  if (control && control !== touched) isPressRefused = true;
  touched = undefined;
}

function handlePointer(event: MouseEvent): void {
  if (!event.isTrusted) return;
  if (touched && ['mousedown', 'click'].includes(event.type)) checkTouched(event);
  // Clicks by key or assistive technology have no count.
  if (isPressRefused && (event.detail || event.type !== 'click')) stop(event);
  else if (event.type === 'mousedown') lead();
  else ledAt = -Infinity;
}

/**
 * Since when something has the focus, whether somebody has led it there or used it since, and what has taken a press by
 * key since then: the focus can move on within an element unheard.
 */
let focus: { at: number; isChosen: boolean; pressed?: Element | null } = { at: -Infinity, isChosen: true };
/** When somebody last did what leads the focus on, which follows within a moment. */
let ledAt = -Infinity;
const moment = 100;
/** The last press by key, and what the first of those that belong together was for. */
let keyPress = { at: -Infinity, on: null as Element | null };
/** What may take the release of the key, too; nothing if its press was refused. */
let held: Element | null | undefined;

const isPressKey = ({ key }: KeyboardEvent): boolean => key === 'Enter' || key === ' ';

/** Whether something lies over the whole page, such as a spinner: the keyboard reaches no more than a pointer does. */
function isCovered(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect();
  const layer = layerOf(elementAt(x + width / 2, y + height / 2));
  if (!layer || isInside(layer, element)) return false;
  const cover = layer.getBoundingClientRect();
  return cover.width >= window.innerWidth && cover.height >= window.innerHeight;
}

function lead(): void {
  ledAt = performance.now();
  focus = { at: focus.at, isChosen: true };
}

const isChosen = (on: Element | null): boolean => focus.isChosen && (focus.pressed ?? on) === on;

function handleFocusin(): void {
  const at = performance.now();
  focus = { at, isChosen: at - ledAt < moment };
}

function handleKeydown(event: KeyboardEvent): void {
  if (!event.isTrusted) return;
  if (!isPressKey(event)) return lead();
  const on = focusedElement();
  if (event.key === ' ' && on?.matches(writable)) return lead();
  if (event.repeat) {
    if (on !== held) stop(event);
    return;
  }
  ledAt = -Infinity;
  const { timeStamp: at } = event;
  const first = at - keyPress.at < together ? keyPress.on : on;
  const isKnown = isChosen(on) || (first === on && at - focus.at >= rest);
  const counts = isKnown && !(on && isCovered(on));
  keyPress = { at, on: counts ? on : first };
  held = counts ? on : undefined;
  if (counts) focus.pressed = on;
  else stop(event);
}

function handleKeyup(event: KeyboardEvent): void {
  if (!event.isTrusted) return;
  if (!isPressKey(event)) return lead();
  // If the key has moved the focus as it went down, its release is not for what has it now. Quick hands release an arrow
  // key only after they have pressed Enter, and lists follow the release.
  if (held === undefined || (focusedElement() !== held && !isChosen(focusedElement()))) stop(event);
  held = undefined;
}

/** Guards every press in the document from now on. Call it once, before anything is drawn. */
export function guardPresses(): void {
  watchPlaces();
  const listen = <E extends Event>(names: string[], listener: (event: E) => void): void => {
    for (const name of names) window.addEventListener(name, listener as (event: Event) => void, true);
  };
  listen(['pointerdown'], handlePointerdown);
  listen(['mousedown', 'pointerup', 'mouseup', 'click', 'dblclick', 'contextmenu'], handlePointer);
  // The press has become a scroll.
  listen(['pointercancel', 'wheel'], () => (press = undefined));
  listen(['focusin'], handleFocusin);
  // Elements tell "focus-led" when they follow keys only late. They do not import this: the first page loads it early.
  listen(['input', 'focus-led'], lead);
  listen(['keydown'], handleKeydown);
  listen(['keyup'], handleKeyup);
}
