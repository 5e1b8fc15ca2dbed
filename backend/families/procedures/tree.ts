import type { LinkedProcedure, Procedure } from '../../../src/core/records/procedures.ts';
import type { UserRecord } from '../../../src/core/records/users.ts';
import { lineOf, listOf, membersOf, offered } from '../../input.ts';
import type { Collection, Store } from '../../store.ts';

/** Children are not stored, because they follow from the parents. */
export type StoredProcedure = Omit<Procedure, 'childProcedures' | 'finerProcedure'>;

export function proceduresOf(store: Store): Collection<StoredProcedure> {
  return store.collection('procedures');
}

/** The stored procedures that a record links. */
export function proceduresIn(store: Store, organization: string, sent: unknown): StoredProcedure[] {
  return listOf(sent, 'The list of procedures').map((each) => {
    const { procedureId, procedureName } = membersOf<LinkedProcedure>(each);
    return offered(proceduresOf(store).get(organization, String(procedureId)), lineOf(procedureName, 'The name'));
  });
}

/** The catalogue of an organization, each procedure with the names of its direct children. */
export function catalogue(store: Store, organization: string): Procedure[] {
  const stored = proceduresOf(store).all(organization);
  const children = Map.groupBy(stored, (procedure) => procedure.parentProcedure?.procedureId);
  return stored.map((procedure) => ({
    ...procedure,
    childProcedures: (children.get(procedure.id) ?? []).map((child) => child.name),
  }));
}

/** Whether a procedure is one of these or lies below one of them. */
export function isWithin(procedure: StoredProcedure, ids: ReadonlySet<string>): boolean {
  return ids.has(procedure.id) || procedure.allParentProcedures.some((parent) => ids.has(parent.procedureId));
}

/** Tells which procedures a specialist can do: those held, and everything below them. */
export function ability({ procedures }: Pick<UserRecord, 'procedures'>): (procedure: StoredProcedure) => boolean {
  const held = new Set(procedures?.map((link) => link.procedureId));
  return (procedure) => isWithin(procedure, held);
}

/** The ids with those of all procedures below them, because a query for one procedure includes these. */
export function withDescendants(store: Store, organization: string, ids: readonly string[]): Set<string> {
  const wanted = new Set(ids);
  const within = proceduresOf(store)
    .all(organization)
    .filter((procedure) => isWithin(procedure, wanted));
  return new Set([...ids, ...within.map((procedure) => procedure.id)]);
}
