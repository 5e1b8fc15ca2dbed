import { readDate, readInstant } from '../core/time/texts';

/** What the calendars choose and show, on this device's clocks: a single day has no end. */
export interface CalendarDateRange {
  startDate: Date;
  endDate?: Date;
}

/** The beginning of a day, as this device has it. */
export function midnight(day: Temporal.PlainDate): Date {
  return new Date(day.toZonedDateTime(Temporal.Now.timeZoneId()).epochMilliseconds);
}

/** The day on which a moment lies for this device. */
export function dayOf(moment: Date | number): Temporal.PlainDate {
  const instant = Temporal.Instant.fromEpochMilliseconds(Number(moment));
  return instant.toZonedDateTimeISO(Temporal.Now.timeZoneId()).toPlainDate();
}

/** The day that a text names: as written where it has no zone, and as this device has it where it has one. */
export function dayIn(text: string): Temporal.PlainDate | null {
  if (!/(Z|[+-]\d\d:?\d\d|\))$/i.test(text)) return readDate(text.split(/[T, ]/)[0]);
  const moment = readInstant(text);
  return moment && dayOf(moment.epochMilliseconds);
}
