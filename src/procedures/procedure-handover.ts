import { Injectable } from '@angular/core';
import type { Procedure, ProcedureRef } from '../core/records/procedures';

/** The procedure to edit, or the parent of a new one. Both are missing for a new root. */
export interface ProcedureToEdit {
  parent?: Procedure;
  selected?: Procedure;
}

/** Where the list of a narrow window goes on after the page of a procedure. */
@Injectable({ providedIn: 'root' })
export class ProcedureHandover {
  /** The path to the list that the user has left. */
  trail: readonly ProcedureRef[] = [];
  /** The procedure that was saved there. */
  saved?: ProcedureRef;
}
