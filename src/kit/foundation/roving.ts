const steps: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/**
 * The element to which an arrow key, Home or End leads from one that has the focus. Those that take no part, because they
 * are hidden for instance, are passed over. Nothing for other keys and at the ends.
 */
export function reachedByKey<T extends HTMLElement>(
  { key }: KeyboardEvent,
  from: T,
  group: ArrayLike<T>,
  takesPart: (element: T) => boolean,
): T | undefined {
  const place = Array.prototype.indexOf.call(group, from);
  const step = key === 'Home' ? 1 : key === 'End' ? -1 : steps[key];
  if (!step || place < 0) return undefined;
  const start = key === 'Home' ? 0 : key === 'End' ? group.length - 1 : place + step;
  for (let at = start; at >= 0 && at < group.length; at += step) {
    const element = group[at]!;
    if (element === from) return undefined;
    if (takesPart(element)) return element;
  }
  return undefined;
}
