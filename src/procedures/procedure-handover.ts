import { Injectable } from '@angular/core';
import type { ProcedureRef } from '../core/records/procedures';

/** What the page of a procedure hands back to the list of a narrow window. */
@Injectable({ providedIn: 'root' })
export class ProcedureHandover {
  /** The procedure that was saved. */
  saved?: ProcedureRef;
}
