import { type CalendarDateRange, dayOf } from '../../availability/calendar-date-range';
import { appointmentOf } from '../../core/records/appointment-span';
import type { ServiceRequest } from '../../core/records/service-requests';

/**
 * The requests of a day, or of a week or month if there is an `endDate`, in this device's time zone. A request belongs
 * to a week when it begins or ends in it.
 */
export function requestsWithin(
  { startDate, endDate }: CalendarDateRange,
  requests: readonly ServiceRequest[],
): ServiceRequest[] {
  const { compare } = Temporal.PlainDate;
  const first = dayOf(startDate);
  const last = endDate && dayOf(endDate);
  return requests.filter((request) => {
    const span = appointmentOf(request);
    if (!span) return false;
    const [start, end] = [dayOf(span.from), dayOf(span.to)];
    if (!last) return compare(start, first) <= 0 && compare(first, end) <= 0;
    return [start, end].some((day) => compare(first, day) <= 0 && compare(day, last) <= 0);
  });
}
