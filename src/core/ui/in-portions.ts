import { computed, effect, linkedSignal, type Signal } from '@angular/core';

/**
 * Returns the beginning of a long list and extends it step by step, so that the page shows the first entries at once
 * and stays responsive while the rest is drawn. A different list starts from the beginning. For a list that often
 * changes, pass a `key` that stays the same. Call it in a component's constructor or field.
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
