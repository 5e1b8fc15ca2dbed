import type { JsonPatch } from '../../core/records/answers';
import type { ServiceRequest } from '../../core/records/service-requests';
import { RecordDraft } from '../../core/state/editing/record-draft';

/** What turns a loaded request into the edited one: first the record, then the values of its sections. */
export function creatingPatchDoc(loaded: ServiceRequest, edited: ServiceRequest): JsonPatch {
  const draft = new RecordDraft(loaded, edited);
  return [
    ...draft.changes((request) => ({ ...request, formDataObj: null })),
    ...draft.changes((request) => request.formDataObj),
  ];
}
