import { inject, signal, untracked, type WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { deletionOf, Outcomes } from '../../clients/outcome';

/**
 * The record that the user is asked about before it is deleted. The question closes when an earlier deletion of that
 * record has arrived after all.
 */
export function deletionQuestion<Row>(id: (row: Row) => string): WritableSignal<Row | null> {
  const asked = signal<Row | null>(null);
  inject(Outcomes)
    .arrivedLate$.pipe(takeUntilDestroyed())
    .subscribe((name) => {
      const row = untracked(asked);
      if (row !== null && name === deletionOf(id(row))) asked.set(null);
    });
  return asked;
}
