import { outward } from '../placement/surroundings';

/** An element and everything inside it, shadow trees included, but no tooltips. */
function* within(element: Element): Generator<Element> {
  if (element.localName === 'vx-tooltip') return;
  yield element;
  for (const child of (element.shadowRoot ?? element).children) yield* within(child);
  if (element.shadowRoot) for (const child of element.children) yield* within(child);
}

function isCut(element: Element): boolean {
  for (let at: Node | null = element; at; at = outward(at)) {
    if (!(at instanceof HTMLElement)) continue;
    const { overflowX } = getComputedStyle(at);
    if (overflowX === 'auto' || overflowX === 'scroll') return false;
    if (overflowX !== 'visible' && (at.scrollWidth > at.clientWidth || at.scrollHeight > at.clientHeight + 1))
      return true;
  }
  return false;
}

/** Whether an element shows a text, and all of it. */
export function showsWhole(element: Element, text: string): boolean {
  const wanted = text.trim();
  const shown = [...within(element)].filter((part) =>
    part instanceof HTMLInputElement || part instanceof HTMLTextAreaElement
      ? part.value.trim() === wanted
      : part.textContent?.trim() === wanted,
  );
  // The innermost one draws the text.
  const last = shown.at(-1);
  return Boolean(last?.checkVisibility({ visibilityProperty: true })) && !isCut(last!);
}
