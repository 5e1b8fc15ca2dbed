import { readDate, readTime, write } from '../time/texts.ts';

/** A stretch of time: moments in milliseconds since 1970, or clock times in minutes since midnight. */
export interface Span {
  from: number;
  to: number;
}

/** So many stretches of time a day of a stored week may have. */
export const rangesPerDay = 4;

/** Whether two stretches overlap. One may begin when the other ends. */
export function collides(a: Span, b: Span): boolean {
  return a.from < b.to && b.from < a.to;
}

/** Sunday to Saturday of a week's key; null when the key names anything else. */
export function daysOf(week: string): Temporal.PlainDate[] | null {
  const [first, last] = /^\d{8}-\d{8}$/.test(week) ? week.split('-').map((day) => readDate(day)) : [];
  if (!first || first.dayOfWeek !== 7 || !last?.equals(first.add({ days: 6 }))) return null;
  return Array.from({ length: 7 }, (_, days) => first.add({ days }));
}

/** The Sunday of a day's week. */
export function sundayOf(day: Temporal.PlainDate): Temporal.PlainDate {
  return day.subtract({ days: day.dayOfWeek % 7 });
}

/** The key of a day's week. */
export function weekOf(day: Temporal.PlainDate): string {
  const sunday = sundayOf(day);
  return [sunday, sunday.add({ days: 6 })].map((each) => write(each, 'YYYYMMDD')).join('-');
}

/** "09:00 AM-01:30 PM" in minutes since midnight; null when it is none, or does not end after it starts. */
export function readRange(text: string): Span | null {
  const [from, to, more] = text.split('-').map((time) => minutesOf(readTime(time)));
  return from != null && to != null && more === undefined && from < to ? { from, to } : null;
}

function minutesOf(time: Temporal.PlainTime | null): number | null {
  return time && time.hour * 60 + time.minute;
}
