import type { ServiceRequest } from '../../../src/core/records/service-requests.ts';
import type { WireStatus } from '../../../src/core/records/service-request-status.ts';
import { temporalReady } from '../../../src/core/time/temporal.ts';
import { readInstant } from '../../../src/core/time/texts.ts';
import { sameId } from '../../access.ts';
import type { Collection, Store } from '../../store.ts';
import type { Span } from '../availability/spans.ts';

await temporalReady;

const minute = 60_000;

export interface StoredRequest extends ServiceRequest {
  /** Who may use the form may also see its requests. */
  orderFormId: string;
  /** Specialists who have rejected the request are not offered it again. */
  rejectedBy: string[];
}

export function requestsOf(store: Store): Collection<StoredRequest> {
  return store.collection('service-requests');
}

/** "DD:HH:MM" in minutes. */
function minutesOf(duration: string): number {
  const [days = 0, hours = 0, minutes = 0] = duration.split(':').map(Number);
  return (days * 24 + hours) * 60 + minutes;
}

type Timed = Pick<ServiceRequest, 'startDate' | 'endDate' | 'procedures'>;

/** From the start to the end of a shift, else as long as the procedures take; nothing without a start. */
export function appointmentOf({ startDate, endDate, procedures }: Timed): Span | undefined {
  const from = readInstant(startDate)?.epochMilliseconds;
  if (from === undefined) return undefined;
  const duration = (procedures ?? []).reduce((sum, procedure) => sum + minutesOf(procedure.duration), 0);
  const to = readInstant(endDate)?.epochMilliseconds ?? from + Math.max(15, duration) * minute;
  return { from, to };
}

const takenStatuses: readonly WireStatus[] = ['Assigned', 'OnTheWay', 'Arrived', 'Started'];

export interface TakenAppointment extends Span {
  requestId: string;
}

/** The appointments that a specialist has accepted and not finished. */
export function takenAppointments(requests: readonly StoredRequest[], specialistId: string): TakenAppointment[] {
  return requests.flatMap((request) => {
    const taken = takenStatuses.includes(request.status) && sameId(request.healthSpecialistId ?? '', specialistId);
    const span = taken && appointmentOf(request);
    return span ? [{ ...span, requestId: request.id }] : [];
  });
}
