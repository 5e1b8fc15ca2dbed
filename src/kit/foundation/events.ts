import type { PropertyValues } from 'lit';

function kebab(name: string): string {
  return name.replace(/[A-Z]/g, (letter) => `-${letter}`).toLowerCase();
}

/** Fires "<property>-changed" for each changed property that is listed. Such events stay with the element itself. */
export function dispatchChangedEvents(element: HTMLElement, changed: PropertyValues, names: readonly string[]): void {
  for (const name of changed.keys()) {
    if (names.includes(name as string)) {
      dispatchCustomEvent(element, `${kebab(name as string)}-changed`, null, false);
    }
  }
}

/** Fires an action event of the kit: it bubbles and leaves shadow trees unless told otherwise. */
export function dispatchCustomEvent(
  element: HTMLElement,
  name: string,
  detail: unknown = null,
  bubbles = true,
  composed = true,
): void {
  element.dispatchEvent(new CustomEvent(name, { detail, bubbles, composed }));
}
