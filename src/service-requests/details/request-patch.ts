import type { JsonPatch } from '../../core/records/answers';
import type { ServiceRequest } from '../../core/records/service-requests';
import { patchBetween } from '../../core/state/editing/record-draft';

/**
 * The JSON patch from the loaded request to the edited one: first the record, then its sections, with paths that begin
 * at the section.
 */
export function creatingPatchDoc(loaded: ServiceRequest, edited: ServiceRequest): JsonPatch {
  const withoutSections = (request: ServiceRequest) => ({ ...request, formDataObj: null });
  return [
    ...patchBetween(withoutSections(loaded), withoutSections(edited)),
    ...patchBetween(loaded.formDataObj, edited.formDataObj),
  ];
}
