import type { QuoralAvailabilitySlot, QuoralBookingRequest } from '../core/records/remote-bookings';
import { readInstant, write, writeInstant } from '../core/time/texts';

/** The seven days that a date asks for, and the moments between which slots may lie. */
export interface Week {
  days: readonly Temporal.PlainDate[];
  startDate: string;
  endDate: string;
}

/** What one day shows of a slot: all of it, or the part on this side of midnight. */
export interface SlotPiece {
  /** Names the whole slot, so that both parts have the same. */
  key: string;
  slot: QuoralAvailabilitySlot;
  /** "23:00"; a part begins at "00:00" or ends at "23:59". */
  startTime: string;
  endTime: string;
  /** The place in the day, in minutes. */
  start: number;
  length: number;
}

export interface DaySlots {
  date: Temporal.PlainDate;
  schedules: readonly SlotPiece[];
}

/** Who books for today needs an hour's notice. Late in the evening the week then begins tomorrow. */
export function weekFrom(day: Temporal.PlainDate, now: Temporal.ZonedDateTime): Week {
  const start = day.equals(now.toPlainDate()) ? now.add({ hours: 1 }) : day.toZonedDateTime(now.timeZoneId);
  const first = start.toPlainDate();
  const days = Array.from({ length: 7 }, (_, count) => first.add({ days: count }));
  const end = days[6]!.toZonedDateTime({ timeZone: now.timeZoneId, plainTime: Temporal.PlainTime.from('23:59:59') });
  return { days, startDate: writeInstant(start.toInstant()), endDate: writeInstant(end.toInstant()) };
}

const minuteOf = ({ hour, minute }: Temporal.ZonedDateTime): number => hour * 60 + minute;

/** The answer as the columns of a week. A slot over midnight is one slot in two columns. */
export function filteringDaySlots(
  slots: readonly QuoralAvailabilitySlot[],
  days: readonly Temporal.PlainDate[],
  zone: string,
): DaySlots[] {
  const spans = slots.flatMap((slot) => {
    const [start, end] = [readInstant(slot.startDate), readInstant(slot.endDate)];
    return start && end ? [{ slot, start: start.toZonedDateTimeISO(zone), end: end.toZonedDateTimeISO(zone) }] : [];
  });
  const { compare } = Temporal.ZonedDateTime;
  return days.map((date) => {
    const midnight = date.toZonedDateTime(zone);
    const next = date.add({ days: 1 }).toZonedDateTime(zone);
    const touching = spans.filter(({ start, end }) => compare(start, next) < 0 && compare(end, midnight) > 0);
    const schedules = touching.map(({ slot, start, end }): SlotPiece => {
      const beginsBefore = compare(start, midnight) < 0;
      const endsLater = compare(end, next) >= 0;
      const from = beginsBefore ? 0 : minuteOf(start);
      return {
        key: `${slot.startDate}/${slot.endDate}`,
        slot,
        startTime: beginsBefore ? '00:00' : write(start, 'HH:mm'),
        endTime: endsLater ? '23:59' : write(end, 'HH:mm'),
        start: from,
        // When clocks are set back, a slot can end at the time at which it has begun.
        length: Math.max((endsLater ? 24 * 60 : minuteOf(end)) - from, 15),
      };
    });
    return { date, schedules };
  });
}

/** The slot of a booking on call: an hour that begins in half an hour. */
export function createOnCallSchedule(now: Temporal.ZonedDateTime): DaySlots {
  const start = now.add({ minutes: 30 });
  const end = start.add({ hours: 1 });
  const slot = { startDate: writeInstant(start.toInstant()), endDate: writeInstant(end.toInstant()) };
  const [startTime, endTime] = [write(start, 'HH:mm:ss'), write(end, 'HH:mm:ss')];
  const piece = { key: OnCallKey, slot, startTime, endTime, start: minuteOf(start), length: 60 };
  return { date: start.toPlainDate(), schedules: [piece] };
}

/** The slot on call stays the same one when it is moved on. */
export const OnCallKey = 'on-call';

/** The days that have a chosen slot, with these slots alone. */
export function chosenSlots(days: readonly DaySlots[], chosen: ReadonlySet<string>): DaySlots[] {
  return days
    .map(({ date, schedules }) => ({ date, schedules: schedules.filter(({ key }) => chosen.has(key)) }))
    .filter(({ schedules }) => schedules.length);
}

/** The chosen slots as they are booked: each once, those of the last day first. */
export function createSlotsFromDayWiseSlots(
  days: readonly DaySlots[],
  chosen: ReadonlySet<string>,
): QuoralBookingRequest['slots'] {
  const slots = chosenSlots(days, chosen)
    .reverse()
    .flatMap(({ schedules }) => schedules.map(({ slot }) => slot));
  const byStart = new Map<string, QuoralBookingRequest['slots'][number]>();
  for (const { startDate, endDate } of slots) {
    if (!byStart.has(startDate)) byStart.set(startDate, { scheduled_start: startDate, estimated_end: endDate });
  }
  return [...byStart.values()];
}
