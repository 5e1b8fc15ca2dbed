import type { JsonPatch } from '../../core/records/answers';
import type { ServiceRequest } from '../../core/records/service-requests';
import { patchBetween } from '../../core/state/editing/record-draft';

/** What turns a loaded request into the edited one: first the record, then the values of its sections. */
export function creatingPatchDoc(loaded: ServiceRequest, edited: ServiceRequest): JsonPatch {
  const withoutSections = (request: ServiceRequest) => ({ ...request, formDataObj: null });
  return [
    ...patchBetween(withoutSections(loaded), withoutSections(edited)),
    ...patchBetween(loaded.formDataObj, edited.formDataObj),
  ];
}
