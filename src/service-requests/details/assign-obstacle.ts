import type { ServiceRequest } from '../../core/records/service-requests';
import { readInstant } from '../../core/time/texts';

/**
 * Why nobody can be assigned to a request, neither a first health specialist nor another one; empty if somebody can. It
 * takes an appointment that has not begun.
 */
export function assignObstacle(
  { status, startDate }: Pick<ServiceRequest, 'status' | 'startDate'>,
  now = Temporal.Now.instant(),
): string {
  if (status === 'Cancelled') return 'The request is cancelled';
  const start = readInstant(startDate);
  if (!start || Temporal.Instant.compare(start, now) >= 0) return '';
  // Dates can only be changed in this status.
  const needed = status === 'Requested' ? '' : 'the status "Requested" and ';
  return `The appointment has begun: it needs ${needed}a new date first`;
}
