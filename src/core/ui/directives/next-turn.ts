import type { DestroyRef } from '@angular/core';

/** Runs after the elements have handled the present event and drawn themselves, unless the owner is gone by then. */
export function nextTurn(owner: DestroyRef, run: () => void): void {
  setTimeout(() => {
    if (!owner.destroyed) run();
  });
}
