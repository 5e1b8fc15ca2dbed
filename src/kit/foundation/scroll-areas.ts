/** What an element draws: its shadow, or what a slot was given. */
function partsOf(element: Element): Iterable<Element> {
  const given = element instanceof HTMLSlotElement ? element.assignedElements() : [];
  return given.length ? given : (element.shadowRoot ?? element).children;
}

/** The first element within another that Tab reaches. */
function firstStop(area: Element): HTMLElement | undefined {
  for (const part of partsOf(area)) {
    if (!(part instanceof HTMLElement) || part.inert || part.matches(':disabled')) continue;
    const isStop = part.tabIndex >= 0 && part.checkVisibility({ visibilityProperty: true });
    const stop = isStop ? part : firstStop(part);
    if (stop) return stop;
  }
  return undefined;
}

/** Whether the browser makes an element a stop of Tab only because it scrolls. */
function isScrollStop(target: EventTarget): target is HTMLElement {
  if (!(target instanceof HTMLElement) || target.hasAttribute('tabindex') || target.tabIndex >= 0) return false;
  if (target.scrollHeight <= target.clientHeight && target.scrollWidth <= target.clientWidth) return false;
  return /auto|scroll/.test(getComputedStyle(target).overflow);
}

/**
 * Firefox stops with Tab at everything that scrolls, which has no name to read out. This leads past it wherever it holds
 * something that takes the focus: that scrolls it as well.
 */
export function passScrollAreas(): void {
  /** Around the focus, and no stops while Shift and Tab lead out of them. */
  let passed: HTMLElement[] = [];
  let isForward = false;
  const restore = (): void => {
    for (const area of passed) area.removeAttribute('tabindex');
    passed = [];
  };
  const prepare = (event: KeyboardEvent): void => {
    restore();
    isForward = event.key === 'Tab' && !event.shiftKey;
    if (event.key !== 'Tab' || isForward) return;
    passed = event.composedPath().slice(1).filter(isScrollStop);
    for (const area of passed) area.tabIndex = -1;
  };
  const enter = (event: FocusEvent): void => {
    restore();
    const [target] = event.composedPath();
    if (isForward && target && isScrollStop(target)) firstStop(target)?.focus();
  };
  document.addEventListener('keydown', prepare, true);
  document.addEventListener('focusin', enter, true);
  document.addEventListener('pointerdown', () => (isForward = false), true);
}
