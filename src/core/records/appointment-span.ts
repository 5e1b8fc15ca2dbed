import { readInstant } from '../time/texts.ts';
import { durationInMinutes } from './procedures.ts';
import type { ServiceRequest } from './service-requests.ts';

const minute = 60_000;

type Timed = Pick<ServiceRequest, 'startDate' | 'endDate' | 'procedures'>;

/**
 * From the start to the end of a shift, else as long as the procedures take, in milliseconds since 1970; nothing without
 * a start.
 */
export function appointmentOf({ startDate, endDate, procedures }: Timed): { from: number; to: number } | undefined {
  const from = readInstant(startDate)?.epochMilliseconds;
  if (from === undefined) return undefined;
  const duration = (procedures ?? []).reduce((sum, procedure) => sum + durationInMinutes(procedure.duration), 0);
  const to = readInstant(endDate)?.epochMilliseconds ?? from + Math.max(15, duration) * minute;
  return { from, to };
}
