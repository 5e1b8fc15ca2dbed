import { linkedSignal, type WritableSignal } from '@angular/core';

/**
 * Whether something that belongs to a record is open. It closes when the record disappears, for instance from a list
 * that was read again.
 */
export function openWhile(thing: () => unknown): WritableSignal<boolean> {
  return linkedSignal<boolean, boolean>({
    source: () => Boolean(thing()),
    computation: (isThere, previous) => isThere && Boolean(previous?.value),
  });
}
