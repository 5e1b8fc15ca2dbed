import { Injectable } from '@angular/core';
import type { Procedure, ProcedureRef } from '../core/records/procedures';

/** The procedure to change, or the parent of a new one; neither for a new root. */
export interface ProcedureToEdit {
  parent?: Procedure;
  selected?: Procedure;
}

/** What the list of a narrow window leaves for the page of a procedure, and finds again when the user comes back. */
@Injectable({ providedIn: 'root' })
export class ProcedureHandover {
  asked: ProcedureToEdit = {};
  /** The way down to the list that was left. */
  trail: readonly ProcedureRef[] = [];
}
