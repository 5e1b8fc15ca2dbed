import { Injectable } from '@angular/core';
import type { Procedure, ProcedureRef } from '../core/records/procedures';

/** The procedure to edit, or the parent of a new one. Both are missing for a new root. */
export interface ProcedureToEdit {
  parent?: Procedure;
  selected?: Procedure;
}

/** Passes data from the list in a narrow window to the page of a procedure, and back. */
@Injectable({ providedIn: 'root' })
export class ProcedureHandover {
  asked: ProcedureToEdit = {};
  /** The path to the list that the user has left. */
  trail: readonly ProcedureRef[] = [];
}
