import { type LinkedProcedure, pathOf } from '../core/records/procedures';
import { sortProcedures } from './procedure-lists';

/** The procedures of a list that lie below the same root. */
export interface ProcedureGroup {
  /** The root; without id and path when it is not in the list itself. */
  parentProcedureName: LinkedProcedure;
  ChildProcedures: LinkedProcedure[];
}

/**
 * Groups procedures by their root, in the order of the list or by name. A root that comes after one of its procedures
 * counts as a member of the group.
 */
export function groupProcedures(list: readonly LinkedProcedure[], isSorted: boolean): ProcedureGroup[] {
  const groups = new Map<string, ProcedureGroup>();
  for (const procedure of list) {
    const [root = ''] = pathOf(procedure).split('>');
    const group = groups.get(root);
    if (group) {
      group.ChildProcedures.push(procedure);
      continue;
    }
    const isRoot = procedure.parentHierarchy === root;
    groups.set(root, {
      parentProcedureName: isRoot ? procedure : { procedureId: '', procedureName: root, parentHierarchy: '' },
      ChildProcedures: isRoot ? [] : [procedure],
    });
  }
  const result = [...groups.values()];
  return isSorted ? sortProcedures(result, ({ parentProcedureName }) => parentProcedureName.procedureName) : result;
}
