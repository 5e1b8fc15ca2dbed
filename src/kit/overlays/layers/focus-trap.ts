import { focusedElement } from '../placement/surroundings';

/** Everything inside that Tab would stop at, in the order in which the page is drawn. */
function* tabStops(element: Element): Generator<HTMLElement> {
  if (element instanceof HTMLElement && element.tabIndex >= 0 && !element.matches(':disabled')) yield element;
  const inner = element.shadowRoot ?? element;
  const slotted = element instanceof HTMLSlotElement ? element.assignedElements() : [];
  for (const child of slotted.length ? slotted : inner.children) yield* tabStops(child);
}

/** Lets Tab run in a circle inside a box: from the last stop to the first, and with Shift the other way round. */
export function keepTabInside(box: Element, event: KeyboardEvent): void {
  if (event.code !== 'Tab' || event.defaultPrevented) return;
  const stops = [...tabStops(box)].filter((stop) => stop.checkVisibility({ visibilityProperty: true }));
  const at = stops.indexOf(focusedElement() as HTMLElement);
  if (event.shiftKey ? at > 0 : at < stops.length - 1) return;
  event.preventDefault();
  stops.at(event.shiftKey ? -1 : 0)?.focus();
}
