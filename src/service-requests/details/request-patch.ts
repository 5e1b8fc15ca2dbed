import type { JsonPatch } from '../../core/records/answers';
import type { ServiceRequest } from '../../core/records/service-requests';
import { RecordDraft } from '../../core/state/record-draft';
import { readInstant } from '../../core/time/texts';
import { setDefaultDurationTypeIfNotAvailable } from './request-defaults';

const texts = [
  'startDate',
  'startTime',
  'shiftBasedStartDate',
  'shiftBasedStartTime',
  'shiftBasedEndDate',
  'shiftBasedEndTime',
] as const;

/** Time fields hold no seconds. */
function minuteOf(moment: string | null | undefined): number | undefined {
  const instant = readInstant(moment);
  return instant ? Math.floor(instant.epochMilliseconds / 60_000) : undefined;
}

function hasSameAppointment(one: ServiceRequest, other: ServiceRequest): boolean {
  return (
    one.serviceRequestDurationType?.shiftBasedRequest === other.serviceRequestDurationType?.shiftBasedRequest &&
    minuteOf(one.startDate) === minuteOf(other.startDate) &&
    minuteOf(one.endDate) === minuteOf(other.endDate)
  );
}

/**
 * An edit writes the appointment in the zone of its device and in a form of its own. As long as the moments are the same,
 * that is no change, and not everybody who may edit a note may move the appointment.
 */
function withoutRewrittenAppointment(loaded: ServiceRequest, edited: ServiceRequest): ServiceRequest {
  if (!hasSameAppointment(loaded, edited)) return edited;
  const { startDate, startTime, endDate, endTime } = loaded;
  const request = structuredClone({ ...edited, startDate, startTime, endDate, endTime });
  const [before, after] = [loaded, request].map(({ formDataObj }) => formDataObj?.appointmentDetail);
  for (const text of texts) {
    if (before && after?.[text]) Object.assign(after, { [text]: before[text] });
  }
  return request;
}

/** What turns a loaded request into the edited one: first the record, then the values of its sections. */
export function creatingPatchDoc(loaded: ServiceRequest, edited: ServiceRequest): JsonPatch {
  const before = setDefaultDurationTypeIfNotAvailable(loaded);
  const after = setDefaultDurationTypeIfNotAvailable(edited);
  const draft = new RecordDraft(before, withoutRewrittenAppointment(before, after));
  return [
    ...draft.changes((request) => ({ ...request, formDataObj: null })),
    ...draft.changes((request) => request.formDataObj),
  ] as JsonPatch;
}
