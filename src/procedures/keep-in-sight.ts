import { computed, DestroyRef, effect, ElementRef, inject, type Signal } from '@angular/core';
import type { ProcedureRef } from '../core/records/procedures';
import { nextTurn } from '../core/ui/directives/next-turn';

/** Scrolls to each newly selected entry as soon as it is drawn. Call it in the constructor of the list. */
export function keepInSight(selected: Signal<ProcedureRef | undefined>, drawn: Signal<readonly ProcedureRef[]>): void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const owner = inject(DestroyRef);
  const drawnId = computed(
    () => drawn().find(({ procedureId }) => procedureId === selected()?.procedureId)?.procedureId,
  );
  effect(() => {
    const id = drawnId();
    if (!id) return;
    nextTurn(owner, () => {
      const entries = [...element.querySelectorAll('vx-menu-item')];
      entries.find((entry) => entry.id === id)?.scrollIntoView({ block: 'nearest' });
    });
  });
}
