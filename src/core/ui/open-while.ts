import { linkedSignal, type WritableSignal } from '@angular/core';

/** Whether something about a thing is open. It closes when the thing is gone: a list that is read again may have lost it. */
export function openWhile(thing: () => unknown): WritableSignal<boolean> {
  return linkedSignal<boolean, boolean>({
    source: () => Boolean(thing()),
    computation: (isThere, previous) => isThere && Boolean(previous?.value),
  });
}
