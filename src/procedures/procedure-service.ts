import { inject, Injectable } from '@angular/core';
import { EMPTY, expand, type Observable, reduce, Subject } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend } from '../core/clients/backend';
import type { Answer, PagedAnswer } from '../core/records/answers';
import type { OrderForm } from '../core/records/order-forms';
import type { LinkedProcedure, Procedure, ProcedureRef, ProcedureSelectionAction } from '../core/records/procedures';

/** What a picker tells when a procedure, or all children of one, are checked or unchecked. */
interface ProcedureSelectionChange<Details = LinkedProcedure> {
  ProcedureDetails: Details;
  string: ProcedureSelectionAction;
}

/** What the list of procedures leaves for the page that adds or edits one. */
interface ProcedureFormHandover {
  /** An empty record for a root. */
  parentProcedure: Partial<Procedure>;
  /** Null when adding. */
  selectedProcedureToEdit: Procedure | null;
  isEdit: boolean;
}

/** The client of the procedure catalogue, and the streams through which its screens and pickers talk to each other. */
@Injectable({ providedIn: 'root' })
export class ProcedureService {
  private readonly backend = inject(Backend);

  /** The way down to the list that a narrow window has left for the page of a procedure, and comes back to. */
  leftTrail: readonly ProcedureRef[] = [];
  parentAndselectedProcedureObj: Partial<ProcedureFormHandover> = {};
  readonly procedureSelectedFromSelectDesign = new Subject<ProcedureSelectionChange>();
  readonly allChildProceduresSelected = new Subject<ProcedureSelectionChange<LinkedProcedure[]>>();

  setParentAndselectedProcedureObj(handover: ProcedureFormHandover): void {
    this.parentAndselectedProcedureObj = handover;
  }

  getParentAndselectedProcedureObj(): Partial<ProcedureFormHandover> {
    return this.parentAndselectedProcedureObj;
  }

  /** The whole catalogue, in no particular order. */
  getAllProcedures(): Observable<Answer<Procedure[]>> {
    return this.backend.json('GET', 'proceduremanagement/api/Procedure');
  }

  /** The roots. */
  getParentProcedure(): Observable<Answer<Procedure[]>> {
    return this.backend.json('GET', 'proceduremanagement/api/Procedure/parents');
  }

  /** One procedure, on demand with its finer ones. */
  getProcedureDetails(id: string, includeAll = false): Observable<Answer<Procedure>> {
    return this.backend.json('GET', () => path`proceduremanagement/api/Procedure/${id}`, { query: { includeAll } });
  }

  getProcedureByName(text: string): Observable<Answer<Procedure[]>> {
    return this.backend.json('GET', () => path`proceduremanagement/api/Procedure/search/${text}`);
  }

  /** The full records of these ids. */
  getProceduresDetails(requesterId: string, ids: string[]): Observable<Answer<Procedure[]>> {
    return this.backend.json('POST', () => path`proceduremanagement/api/Procedure/${requesterId}/list`, { body: ids });
  }

  getProcedureDetailsById(requesterId: string, ids: string[]): Observable<Answer<Procedure[]>> {
    return this.getProceduresDetails(requesterId, ids);
  }

  /** The order forms that are linked to a procedure or to one below it. */
  getLinkedOrderForms(id: string): Observable<OrderForm[]> {
    const read = (ContinuationToken?: string | null): Observable<PagedAnswer<OrderForm>> =>
      this.backend.json('GET', 'orderformmanagement/api/OrderForm/NextSet', {
        query: { MaxItemCount: 200, ContinuationToken, Procedures: id },
      });
    return read().pipe(
      expand(({ token }) => (token ? read(token) : EMPTY)),
      reduce((all, { data }) => all.concat(data), new Array<OrderForm>()),
    );
  }

  createNewProcedure(procedure: Procedure): Observable<Answer<Procedure>> {
    return this.backend.json('POST', 'proceduremanagement/api/procedure', { body: procedure });
  }

  updateProcedure(procedure: Procedure): Observable<Answer<Procedure>> {
    return this.backend.json('PUT', () => path`proceduremanagement/api/Procedure/${procedure.id}`, { body: procedure });
  }

  /**
   * With `preCheck` nothing is deleted, only tested. Without `forceDelete` a linked procedure is refused; the message then
   * holds a `ProcedureDeleteConflict`.
   */
  deleteProcedure(id: string, forceDelete: boolean, preCheck: boolean): Observable<unknown> {
    return this.backend.json('DELETE', () => path`proceduremanagement/api/Procedure/${id}`, {
      query: { forceDelete, preCheck },
    });
  }
}
