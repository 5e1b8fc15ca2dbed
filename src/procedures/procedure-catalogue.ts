import { computed, signal } from '@angular/core';
import type { Procedure, ProcedureRef } from '../core/records/procedures';

/** The number of levels that the catalogue may have. */
export const deepestLevel = 5;

const { compare } = new Intl.Collator();

function byName(a: ProcedureRef, b: ProcedureRef): number {
  return compare(a.procedureName, b.procedureName);
}

/** Capitals before small letters. */
function byCharacters(a: ProcedureRef, b: ProcedureRef): number {
  return a.procedureName < b.procedureName ? -1 : Number(a.procedureName > b.procedureName);
}

export function refOf({ id, name }: Procedure): ProcedureRef {
  return { procedureId: id, procedureName: name };
}

/** The procedures of an organization as last read, with the changes made since. */
export class ProcedureCatalogue {
  private readonly procedures = signal<readonly Procedure[]>([]);
  private readonly records = computed(() => new Map(this.procedures().map((procedure) => [procedure.id, procedure])));
  private readonly children = computed(() => {
    const lists = new Map<string | undefined, ProcedureRef[]>();
    for (const procedure of this.procedures()) {
      const parent = procedure.parentProcedure?.procedureId;
      const siblings = lists.get(parent);
      if (siblings) siblings.push(refOf(procedure));
      else lists.set(parent, [refOf(procedure)]);
    }
    for (const [parent, list] of lists) list.sort(parent === undefined ? byCharacters : byName);
    return lists;
  });

  set(procedures: readonly Procedure[]): void {
    this.procedures.set(procedures);
  }

  /** Adds or replaces a stored record. */
  put(stored: Procedure): void {
    this.procedures.update((list) => [...list.filter(({ id }) => id !== stored.id), stored]);
  }

  /** Removes a procedure and everything below it. */
  remove(id: string): void {
    const gone = new Set([id, ...this.below(id).map((procedure) => procedure.id)]);
    this.procedures.update((list) => list.filter((procedure) => !gone.has(procedure.id)));
  }

  /** Everything below a procedure, level by level. */
  below(id: string): readonly Procedure[] {
    return this.procedures()
      .filter(({ allParentProcedures }) => allParentProcedures.some(({ procedureId }) => procedureId === id))
      .sort((a, b) => a.allParentProcedures.length - b.allParentProcedures.length || compare(a.name, b.name));
  }

  record(ref: Pick<ProcedureRef, 'procedureId'> | null | undefined): Procedure | undefined {
    return ref ? this.records().get(ref.procedureId) : undefined;
  }

  /** The procedures below a parent, or the roots, sorted by name. */
  childrenOf(parent: ProcedureRef | null | undefined): readonly ProcedureRef[] {
    return this.children().get(parent?.procedureId) ?? [];
  }
}
