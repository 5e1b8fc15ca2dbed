import { computed, signal } from '@angular/core';
import type { Procedure, ProcedureRef } from '../core/records/procedures';

/** The catalogue has so many levels. */
export const deepestLevel = 5;

export function refOf({ id, name }: Procedure): ProcedureRef {
  return { procedureId: id, procedureName: name };
}

/** The procedures of an organization as they were read last, with what has been changed since. */
export class ProcedureCatalogue {
  private readonly procedures = signal<readonly Procedure[]>([]);
  private readonly records = computed(() => new Map(this.procedures().map((procedure) => [procedure.id, procedure])));
  private readonly children = computed(() => {
    const lists = new Map<string | undefined, ProcedureRef[]>();
    for (const procedure of this.procedures()) {
      const parent = procedure.parentProcedure?.procedureId;
      lists.set(parent, [...(lists.get(parent) ?? []), refOf(procedure)]);
    }
    for (const list of lists.values()) list.sort((a, b) => a.procedureName.localeCompare(b.procedureName));
    return lists;
  });

  set(procedures: readonly Procedure[]): void {
    this.procedures.set(procedures);
  }

  /** Shows a record as it was just stored. */
  put(stored: Procedure): void {
    this.procedures.update((list) => [...list.filter(({ id }) => id !== stored.id), stored]);
  }

  /** Takes a procedure out, and everything below it. */
  remove(id: string): void {
    this.procedures.update((list) =>
      list.filter(
        (procedure) =>
          procedure.id !== id && !procedure.allParentProcedures.some(({ procedureId }) => procedureId === id),
      ),
    );
  }

  record(ref: ProcedureRef | null | undefined): Procedure | undefined {
    return ref ? this.records().get(ref.procedureId) : undefined;
  }

  /** By name; the roots without a parent. */
  childrenOf(parent: ProcedureRef | null | undefined): readonly ProcedureRef[] {
    return this.children().get(parent?.procedureId) ?? [];
  }
}
