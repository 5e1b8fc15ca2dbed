import { outward } from '../overlays/placement/surroundings';

/*
 * A finger needs a target of 44 pixels, but many controls are smaller. So each small control has an invisible edge: a
 * tap beside the control counts as a tap on it, and among several controls the nearest one counts. The edges exist in
 * this calculation only. If CSS made the controls larger, they would make panels scroll, be cut off by them, and cover
 * their neighbours.
 */

/** The width and height that a control has for a finger at least, in pixels. */
const least = 44;

/**
 * Where to look for controls around a tap, on each axis: close enough to find the smallest control of 16 pixels, and as
 * far away as its edge reaches.
 */
const steps = [-14, -7, 0, 7, 14];

const roles = ['button', 'link', 'checkbox', 'radio', 'switch', 'tab', 'option', 'combobox', 'menuitem'];
/** Whatever can be pressed, as a selector. */
export const controls = [
  'a[href], button, input, select, textarea, summary, label, vx-switch-item, vx-user-identifier, vx-table-head',
  ...roles.map((role) => `[role^="${role}"]`),
].join();

/** Whatever takes text, as a selector. */
export const writable = 'input:not([type="checkbox"], [type="radio"], [type="button"], [type="submit"]), textarea';

/** The innermost element at a point of the window. */
export function elementAt(x: number, y: number): Element | null {
  let element = document.elementFromPoint(x, y);
  for (;;) {
    const inner: Element | null | undefined = element?.shadowRoot?.elementFromPoint(x, y);
    if (!inner || inner === element) return element;
    element = inner;
  }
}

function find(from: Node | null, fits: (element: Element) => boolean): Element | null {
  for (let at = from; at; at = outward(at)) if (at instanceof Element && fits(at)) return at;
  return null;
}

export const controlOf = (node: Node | null): Element | null => find(node, (element) => element.matches(controls));
export const layerOf = (node: Node | null): Element | null => find(node, (element) => element.hasAttribute('popover'));

/** How far a point lies from a box on one axis; infinity beyond the invisible edge. */
function distance(point: number, start: number, size: number): number {
  const away = Math.max(start - point, point - start - size, 0);
  return away <= Math.max(least - size, 0) / 2 ? away : Infinity;
}

/**
 * The control whose invisible edge is at this point. If the point is on a larger control, only the controls within that
 * one count.
 */
export function nearestControl(x: number, y: number): Element | null {
  const hit = elementAt(x, y);
  const layer = layerOf(hit);
  // This is the dimmed page around a dialog.
  if (!hit || hit === layer) return null;
  const own = controlOf(hit);
  let nearest: Element | null = null;
  let shortest = Infinity;
  const seen = new Set<Element | null>([own, null]);
  for (const across of steps) {
    for (const down of steps) {
      const control = controlOf(elementAt(x + across, y + down));
      if (!control || seen.has(control)) continue;
      seen.add(control);
      if (control.matches(':disabled, [disabled], [aria-disabled="true"]') || layerOf(control) !== layer) continue;
      if (own && !find(control, (element) => element === own)) continue;
      const { left, top, width, height } = control.getBoundingClientRect();
      const away = Math.hypot(distance(x, left, width), distance(y, top, height));
      if (away >= shortest) continue;
      nearest = control;
      shortest = away;
    }
  }
  return nearest;
}

let isFinger = false;

function aim(event: MouseEvent): void {
  // Clicks by key or script have no position.
  if (!isFinger || !event.isTrusted || !event.detail) return;
  const control = nearestControl(event.clientX, event.clientY);
  if (!control) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  const { left, top, right, bottom } = control.getBoundingClientRect();
  const clientX = Math.min(Math.max(event.clientX, left + 1), right - 1);
  const clientY = Math.min(Math.max(event.clientY, top + 1), bottom - 1);
  const part = elementAt(clientX, clientY);
  const target = controlOf(part) === control ? part! : control;
  const stop = find(target, (element) => element instanceof HTMLElement && element.tabIndex >= 0);
  (stop as HTMLElement | null)?.focus({ preventScroll: true });
  const { detail, view } = event;
  target.dispatchEvent(
    new MouseEvent('click', { bubbles: true, composed: true, cancelable: true, detail, view, clientX, clientY }),
  );
}

window.addEventListener('pointerdown', ({ pointerType }) => (isFinger = pointerType === 'touch'), true);
// In the capture phase, so that no other listener gets the original click; after the window, where presses are guarded.
document.addEventListener('click', aim, true);
