import { Injectable } from '@angular/core';
import type { Procedure, ProcedureRef } from '../core/records/procedures';

/** The procedure to edit, or the parent of a new one. Both are missing for a new root. */
export interface ProcedureToEdit {
  parent?: Procedure;
  selected?: Procedure;
}

/** What the page of a procedure hands back to the list of a narrow window. */
@Injectable({ providedIn: 'root' })
export class ProcedureHandover {
  /** The procedure that was saved. */
  saved?: ProcedureRef;
}
