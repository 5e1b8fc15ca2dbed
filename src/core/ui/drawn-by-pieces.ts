import { computed, effect, signal, type Signal } from '@angular/core';

/** More than a phone shows at once. */
const size = 10;

/**
 * The rows of a long list that are to be drawn by now: those in sight at once, the others by and by, so that the page
 * answers to the user meanwhile. Call it while a component is created.
 */
export function drawnByPieces<Row>(rows: Signal<readonly Row[]>): Signal<readonly Row[]> {
  const count = signal(size);
  effect((onCleanup) => {
    if (count() >= rows().length) return;
    const next = setTimeout(() => count.update((drawn) => drawn + size));
    onCleanup(() => clearTimeout(next));
  });
  return computed(() => rows().slice(0, count()));
}
