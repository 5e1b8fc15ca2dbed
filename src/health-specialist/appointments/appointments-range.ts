import { type CalendarDateRange, dayOf, lastDayOf, midnight } from '../../availability/calendar-date-range';
import { buildMonth } from '../../availability/calendar-grid';
import { appointmentOf } from '../../core/records/appointment-span';
import type { ServiceRequest } from '../../core/records/service-requests';
import { isUnderWay } from '../requests/status-flow';

/** What has to be read for the chosen days: the whole sheet of the calendar, so that their neighbours are there too. */
export function sheetAround({ startDate }: CalendarDateRange): Required<CalendarDateRange> {
  const days = buildMonth(dayOf(startDate));
  return { startDate: midnight(days[0]!.date), endDate: midnight(days.at(-1)!.date.add({ days: 1 })) };
}

/**
 * The requests of a day, or of a week or month if there is an `endDate`, in this device's time zone. A request belongs
 * to a week when it begins or ends in it. One without a date can be worked on today. One that is under way belongs to
 * today, too, whether it began before or begins after midnight, and to the days between.
 */
export function requestsWithin(
  { startDate, endDate }: CalendarDateRange,
  requests: readonly ServiceRequest[],
  today: Temporal.PlainDate,
): ServiceRequest[] {
  const { compare } = Temporal.PlainDate;
  const first = dayOf(startDate);
  const until = endDate && dayOf(endDate);
  return requests.filter((request) => {
    const span = appointmentOf(request);
    const days = span ? [dayOf(span.from), lastDayOf(span)] : [];
    if (!span || isUnderWay(request)) days.push(today);
    days.sort(compare);
    const [start, end] = [days[0]!, days.at(-1)!];
    if (!until) return compare(start, first) <= 0 && compare(first, end) <= 0;
    return [start, end].some((day) => compare(first, day) <= 0 && compare(day, until) <= 0);
  });
}
