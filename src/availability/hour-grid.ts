import { appointmentOf } from '../core/records/appointment-span';
import type { AvailabilitySlot } from '../core/records/availability';
import type { ServiceRequest } from '../core/records/service-requests';
import { readInstant, write } from '../core/time/texts';
import { dayOf, midnight } from './calendar-date-range';

const minute = 60_000;

/** One row of an hour grid. */
export interface HourSlot {
  start: string;
  /** The time at the row's upper edge: "09:00 am". */
  end: string;
  /** One entry for each item that begins in this hour, as "14:05:00". */
  range: { rangeStart: string; rangeEnd: string }[];
}

/** Free or blocked time. */
export interface AvailabilityBlock {
  startDate: string;
  endDate: string;
  status: 'Available' | 'UnAvailable';
  startTime: string;
  endTime: string;
}

/** A bar of an hour grid. `startTime` and `endTime` are clock times of the day that shows it: "14:05:00". */
export type CalendarItem = ServiceRequest | AvailabilityBlock;

export interface CalendarScheduleDay {
  date: Temporal.PlainDate;
  appointments: CalendarItem[];
  timeRange: HourSlot[];
}

/** One person's days. */
export interface CalendarSchedule {
  providerName: string;
  providerId: string;
  schedule: CalendarScheduleDay[];
}

export function isBlock(item: CalendarItem): item is AvailabilityBlock {
  return item.status === 'Available' || item.status === 'UnAvailable';
}

/** 24 rows without items. */
export function createDayHourRange(): HourSlot[] {
  const label = (hour: number) => write(Temporal.PlainTime.from({ hour }), 'hh:mm a').toLowerCase();
  return Array.from({ length: 24 }, (_, hour) => ({
    start: hour === 1 ? '00:00 am' : label((hour + 23) % 24),
    end: label(hour),
    range: [],
  }));
}

/**
 * The beginning of a day and of the next one, in milliseconds: comparing numbers is faster than working out the day of
 * each moment.
 */
function boundsOf(day: Temporal.PlainDate): [from: number, to: number] {
  return [midnight(day).getTime(), midnight(day.add({ days: 1 })).getTime()];
}

/**
 * The requests that take place on a day, at least in part, sorted by their start. Requests without a start are left
 * out.
 */
export function requestsOn(day: Temporal.PlainDate, requests: readonly ServiceRequest[]): ServiceRequest[] {
  const [from, to] = boundsOf(day);
  return requests
    .map((request) => ({ request, span: appointmentOf(request) }))
    .filter(({ span }) => span && span.from < to && from <= span.to)
    .sort((one, other) => one.span!.from - other.span!.from)
    .map(({ request }) => request);
}

/** The slots that begin or end on a day, as blocks; joined, so that a day without a gap has a single one. */
export function blocksOn(
  day: Temporal.PlainDate,
  slots: readonly AvailabilitySlot[] | null | undefined,
  status: AvailabilityBlock['status'],
): AvailabilityBlock[] {
  const [from, to] = boundsOf(day);
  const kept = (slots ?? []).filter(({ startDateWithTime, endDateWithTime }) =>
    [startDateWithTime, endDateWithTime].some((text) => {
      const moment = readInstant(text)?.epochMilliseconds ?? NaN;
      return from <= moment && moment < to;
    }),
  );
  adjustFullDayAvailability(kept);
  return kept.map(({ startDateWithTime, endDateWithTime }) => {
    return { startDate: startDateWithTime, endDate: endDateWithTime, status, startTime: '', endTime: '' };
  });
}

/**
 * The grid of one day. The items are copied: a request that runs past midnight has other times on each of its days.
 */
export function buildDay(items: readonly CalendarItem[], day: Temporal.PlainDate): CalendarScheduleDay {
  const appointments = items.map((item) => ({ ...item }));
  return { date: day, appointments, timeRange: addTimeRange(appointments, day) };
}

/** Writes the day's clock times into the items and enters them into 24 rows. */
function addTimeRange(items: readonly CalendarItem[], day: Temporal.PlainDate): HourSlot[] {
  const rows = createDayHourRange();
  const begin = midnight(day).getTime();
  for (const item of items) {
    const span = appointmentOf(item);
    // Skip what ended at the midnight at which the day begins: its bar would have no height.
    if (!span || (span.from < span.to && span.to === begin)) continue;
    addStartAndEndTime(item, day, span.from, span.to);
    const rangeStart = item.startTime!;
    rows[Number(rangeStart.slice(0, 2))]!.range.push({ rangeStart, rangeEnd: item.endTime! });
  }
  return rows;
}

/** Gives an item the part of its time that lies on the day. */
function addStartAndEndTime(item: CalendarItem, day: Temporal.PlainDate, start: number, end: number): void {
  item.startTime = dayOf(start).equals(day) ? clockTime(start) : '00:00:00';
  item.endTime = dayOf(end).equals(day) ? clockTime(end) : '23:59:00';
  if (item.endTime >= item.startTime) return;
  // The clocks went back during the item, so its end seems to come before its start. Draw it with its real length.
  const from = Temporal.PlainTime.from(item.startTime);
  item.endTime = write(from.add({ milliseconds: end - start }), 'HH:mm:ss');
}

/** Joins slots of which one begins a minute after the other ends. A joined slot is not joined again. */
export function adjustFullDayAvailability(slots: AvailabilitySlot[]): void {
  const time = (text: string) => readInstant(text)?.epochMilliseconds ?? NaN;
  const rest = new Set(slots);
  const joined: AvailabilitySlot[] = [];
  for (const first of slots) {
    if (!rest.has(first)) continue;
    const next = time(first.endDateWithTime) + minute;
    const second = [...rest].find(({ startDateWithTime }) => time(startDateWithTime) === next);
    if (!second || second === first) continue;
    rest.delete(first);
    rest.delete(second);
    joined.push({ startDateWithTime: first.startDateWithTime, endDateWithTime: second.endDateWithTime });
  }
  slots.splice(0, slots.length, ...rest, ...joined);
}

function clockTime(moment: number): string {
  const instant = Temporal.Instant.fromEpochMilliseconds(moment);
  return write(instant.toZonedDateTimeISO(Temporal.Now.timeZoneId()), 'HH:mm:ss');
}
