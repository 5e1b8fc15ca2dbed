import type { AvailabilityDates } from '../core/records/availability';
import { sundayOf } from '../core/records/stored-week';
import { dayIn } from './calendar-date-range';

export interface DayCell {
  date: Temporal.PlainDate;
  /** False for days of the months before and after. */
  currentMonth: boolean;
}

/** Six weeks from Sunday to Saturday around the month of a day. */
export function buildMonth(day: Temporal.PlainDate): DayCell[] {
  const first = day.with({ day: 1 });
  const sunday = sundayOf(first);
  return Array.from({ length: 42 }, (_, days) => {
    const date = sunday.add({ days });
    return { date, currentMonth: date.month === first.month };
  });
}

/** The first days of the twelve months. */
export function buildYear(day: Temporal.PlainDate): Temporal.PlainDate[] {
  return Array.from({ length: 12 }, (_, month) =>
    Temporal.PlainDate.from({ year: day.year, month: month + 1, day: 1 }),
  );
}

interface DayMarks {
  colour: 'available' | 'unavailable' | 'partially-available' | null;
  isOccupied: boolean;
}

/** In the two written forms of a moment that slots have here. */
const midnight = / (12:00:00 AM|00:00:00 GMT)/;

/** How the days of a specialist are marked. A slot over more than two days marks its first and its last one alone. */
export function dayMarks(dates: Partial<AvailabilityDates> | null | undefined): (day: Temporal.PlainDate) => DayMarks {
  const ends = (slots?: AvailabilityDates['availableDates'] | null) =>
    new Set(
      (slots ?? []).flatMap((slot) =>
        [slot.startDateWithTime, slot.endDateWithTime].map((text) => String(dayIn(text))),
      ),
    );
  const available = ends(dates?.availableDates);
  const unavailable = ends(dates?.unAvailableDates);
  const occupied = (dates?.occupiedDates ?? []).map((slot) => [
    dayIn(slot.startDateWithTime),
    // What ends at midnight is none of the next day.
    dayIn(slot.endDateWithTime)?.subtract({ days: midnight.test(slot.endDateWithTime) ? 1 : 0 }),
  ]);
  return (day) => {
    const text = String(day);
    const isAvailable = available.has(text);
    const isUnavailable = unavailable.has(text);
    const isOccupied = occupied.some(([from, to]) => from && to && String(from) <= text && text <= String(to));
    const several = Number(isAvailable) + Number(isUnavailable) + Number(isOccupied) > 1;
    const single = isAvailable ? 'available' : isUnavailable ? 'unavailable' : null;
    return { colour: several ? 'partially-available' : single, isOccupied };
  };
}
