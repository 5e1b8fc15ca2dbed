import type { DestroyRef } from '@angular/core';

/** Runs a step after the elements have handled the current event and rendered, unless the owner has been destroyed. */
export function nextTurn(owner: DestroyRef, run: () => void): void {
  setTimeout(() => {
    if (!owner.destroyed) run();
  });
}
