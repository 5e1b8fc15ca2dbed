import { knownZone, readInstant, write } from '../time/texts.ts';
import type { ServiceRequest } from './service-requests.ts';

type Named = Pick<ServiceRequest, 'startDate' | 'facilityLocation'> & {
  procedures?: readonly { name: string }[] | null;
} &
  // The backend numbers a request as it arrives.
  Partial<Pick<ServiceRequest, 'customUniqueRequestId'>>;

/**
 * Which request it is, wherever one is named: "1003 · Infusion short · Dec 27, 02:00 PM", on the facility's clock. The
 * zone follows unless the reader's clock shows the same; a message, whose reader can be anywhere, passes null.
 */
export function requestName(request: Named, readersZone: string | null = Temporal.Now.timeZoneId()): string {
  const [first, ...others] = (request.procedures ?? []).map(({ name }) => name);
  const procedures = first && others.length ? `${first} +${others.length} more` : first;
  return [request.customUniqueRequestId, procedures, startOf(request, readersZone)].filter(Boolean).join(' · ');
}

function startOf({ startDate, facilityLocation }: Named, readersZone: string | null): string | undefined {
  const start = readInstant(startDate);
  if (!start) return undefined;
  const reader = readersZone === null ? undefined : start.toZonedDateTimeISO(readersZone);
  const facility = facilityLocation?.timeZoneInfo?.id;
  const local = (!facility && reader) || start.toZonedDateTimeISO(knownZone(facility));
  const isThisYear = local.year === Temporal.Now.zonedDateTimeISO(local.timeZoneId).year;
  const text = write(local, isThisYear ? 'MMM D, hh:mm A' : 'MMM D, YYYY, hh:mm A');
  return reader?.offset === local.offset ? text : `${text} (${local.timeZoneId})`;
}
