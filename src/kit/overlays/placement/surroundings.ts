/** The next node outward as the page is drawn: out of a shadow tree to its host, out of slotted content to its slot. */
export function outward(node: Node): Node | null {
  if (node instanceof ShadowRoot) return node.host;
  return (node as Partial<Slottable>).assignedSlot ?? node.parentNode;
}

/** Whether a node lies inside an element, in its markup, its shadow tree or a shadow tree below it. */
export function isInside(element: Element, node: Node | null): boolean {
  for (let at = node; at; at = outward(at)) if (at === element) return true;
  return false;
}

/** The element that has the focus, looked for in every shadow tree. */
export function focusedElement(): Element | null {
  let element = document.activeElement;
  while (element?.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  return element;
}

/** Every shadow root on the way from a node to the document, and the document last. */
function rootsAround(node: Node): Node[] {
  const roots: Node[] = [];
  for (let at: Node | null = node; at; at = outward(at)) if (at instanceof ShadowRoot) roots.push(at);
  return [...roots, document];
}

/**
 * Hears every scroll around an element, until the returned function is called. A scroll inside a shadow tree never
 * reaches the document, not even while capturing, so each tree on the way out is listened to.
 */
export function watchScrolls(element: Element, heard: (event: Event) => void): () => void {
  const roots = rootsAround(element);
  const options = { capture: true, passive: true };
  // A scroll of a container in the outer tree can pass several of the roots.
  let last: Event | undefined;
  const once = (event: Event): void => {
    if (event !== last) heard(event);
    last = event;
  };
  for (const root of roots) root.addEventListener('scroll', once, options);
  return () => {
    for (const root of roots) root.removeEventListener('scroll', once, options);
  };
}

/** Hears every change of the window's size and of the given elements' sizes, until the returned function is called. */
export function watchSizes(elements: Element[], heard: () => void): () => void {
  const observer = new ResizeObserver(() => heard());
  for (const element of elements) observer.observe(element);
  window.addEventListener('resize', heard);
  return () => {
    observer.disconnect();
    window.removeEventListener('resize', heard);
  };
}

/** What of an element can be seen at most: its rectangle as far as it lies within the window. */
export function visibleRectangle(element: Element): DOMRect {
  const { left, top, right, bottom } = element.getBoundingClientRect();
  const { clientWidth, clientHeight } = document.documentElement;
  const x = Math.max(left, 0);
  const y = Math.max(top, 0);
  return new DOMRect(
    x,
    y,
    Math.max(Math.min(right, clientWidth) - x, 0),
    Math.max(Math.min(bottom, clientHeight) - y, 0),
  );
}
