import { computed, effect, linkedSignal, type Signal } from '@angular/core';

/**
 * The beginning of a long list, which grows until it is whole: the page shows at once what is in sight and answers while
 * the rest is drawn. To be called where a component is made. Another list begins anew; where the same one often changes,
 * `key` tells which it is.
 */
export function inPortions<T>(
  list: Signal<readonly T[]>,
  portion: number,
  key: () => unknown = list,
): Signal<readonly T[]> {
  const drawn = linkedSignal({ source: key, computation: () => portion });
  effect((onCleanup) => {
    if (drawn() >= list().length) return;
    const timer = setTimeout(() => drawn.update((count) => count + portion));
    onCleanup(() => clearTimeout(timer));
  });
  return computed(() => list().slice(0, drawn()));
}
