import { focusedElement, watchMoves } from '../../kit/overlays/placement/surroundings';

const writable = 'input:not([type="checkbox"], [type="radio"], [type="button"], [type="submit"]), textarea';

/**
 * Moves what floats at the upper edge of the window to the lower one while it would cover the field that somebody types
 * in, until the returned function is called. It moves for nothing else: the next press may be on its way to it.
 */
export function keepOffField(floating: HTMLElement): () => void {
  let field: Element | null = null;
  let stopWatching: (() => void) | undefined;

  const isInTheWay = (): boolean => {
    if (!field || !floating.childElementCount) return false;
    const { left, top, right, bottom } = field.getBoundingClientRect();
    return [...floating.children].some((child) => {
      const own = child.getBoundingClientRect();
      return own.left < right && own.right > left && own.top < bottom && own.bottom > top;
    });
  };
  const putBack = (): void => {
    floating.style.inset = floating.style.maxHeight = '';
  };
  const makeWay = (): void => {
    if (!isInTheWay()) return;
    putBack();
    if (!isInTheWay()) return;
    const { top } = floating.getBoundingClientRect();
    const taken = field!.getBoundingClientRect();
    // Without what the keyboard of a phone covers. Bars and buttons have the same room at both edges.
    const { offsetTop, height: visible } = window.visualViewport!;
    const foot = offsetTop + visible - top;
    const [above, below] = [taken.top - top, foot - taken.bottom];
    if (below >= above) floating.style.inset = `auto 0 ${window.innerHeight - foot}px`;
    floating.style.maxHeight = `${Math.max(above, below)}px`;
  };
  const follow = (): void => {
    const focused = focusedElement();
    // Whoever presses a notice goes on in the field afterwards.
    if (floating.contains(document.activeElement)) return;
    stopWatching?.();
    field = focused?.matches(writable) ? document.activeElement : null;
    stopWatching = field && floating.childElementCount ? watchMoves(field, makeWay) : undefined;
    makeWay();
  };

  const sizes = new ResizeObserver(() => {
    if (!floating.childElementCount) putBack();
    follow();
  });
  sizes.observe(floating);
  const listening = new AbortController();
  const { signal } = listening;
  document.addEventListener('focusin', follow, { signal });
  window.visualViewport!.addEventListener(
    'resize',
    () => {
      putBack();
      makeWay();
    },
    { signal },
  );
  return () => {
    stopWatching?.();
    sizes.disconnect();
    listening.abort();
  };
}
