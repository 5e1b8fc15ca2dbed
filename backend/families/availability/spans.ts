import type { WeekWiseConfiguration } from '../../../src/core/records/availability.ts';
import { temporalReady } from '../../../src/core/time/temporal.ts';
import { instantOf, readDate, readTime } from '../../../src/core/time/texts.ts';
import { Failure } from '../../endpoint.ts';
import { textOf } from '../../input.ts';

await temporalReady;

const minute = 60_000;

/** A stretch of time in milliseconds since 1970. */
export interface Span {
  from: number;
  to: number;
}

type WeekTimes = Pick<WeekWiseConfiguration, 'week' | 'availabilityTimeZone' | 'availableDaysInSelectedTimeZone'>;

/** Whether two stretches have a moment in common, their ends included: what a list's range asks for. */
export function touches(a: Span, b: Span): boolean {
  return a.from <= b.to && b.from <= a.to;
}

/** Whether nobody could keep both; an appointment may begin when the other one ends. */
export function collides(a: Span, b: Span): boolean {
  return a.from < b.to && b.from < a.to;
}

/** Days end at 11:59 PM, so a gap of one minute is none. */
export function isCovered(wanted: Span, free: readonly Span[]): boolean {
  const joined: Span[] = [];
  for (const span of free.toSorted((a, b) => a.from - b.from)) {
    const last = joined.at(-1);
    if (last && span.from <= last.to + minute) last.to = Math.max(last.to, span.to);
    else joined.push({ ...span });
  }
  return joined.some((span) => span.from <= wanted.from && wanted.to <= span.to);
}

/** Sunday to Saturday of a week's key; null when the key names anything else. */
export function daysOf(week: string): Temporal.PlainDate[] | null {
  const [first, last] = /^\d{8}-\d{8}$/.test(week) ? week.split('-').map((day) => readDate(day)) : [];
  if (!first || first.dayOfWeek !== 7 || !last?.equals(first.add({ days: 6 }))) return null;
  return Array.from({ length: 7 }, (_, days) => first.add({ days }));
}

/** From the first to the last minute of a stored week. */
export function spanOfWeek({ week, availabilityTimeZone }: WeekTimes): Span {
  const days = daysOf(week) ?? [];
  const start = (day?: Temporal.PlainDate) => day?.toZonedDateTime(availabilityTimeZone).epochMilliseconds ?? 0;
  return { from: start(days[0]), to: start(days[6]?.add({ days: 1 })) - minute };
}

/** A sent IANA name. */
export function readZone(value: unknown): string {
  const zone = textOf(value, 'The time zone');
  try {
    return new Temporal.ZonedDateTime(0n, zone) && zone;
  } catch {
    throw new Failure(400, 'The time zone is not known');
  }
}

/** "09:00 AM-01:30 PM" as clock times; null when it is none, or ends before it starts. */
export function readRange(text: string): { from: Temporal.PlainTime; to: Temporal.PlainTime } | null {
  const [from, to, more] = text.split('-').map((time) => readTime(time));
  return from && to && !more && Temporal.PlainTime.compare(from, to) < 0 ? { from, to } : null;
}

/** What a stored week says: each range of its days, and each of its days without a range as a whole. */
export function spansOf(week: WeekTimes): { available: Span[]; unavailable: Span[] } {
  const zone = week.availabilityTimeZone;
  const available: Span[] = [];
  const unavailable: Span[] = [];
  for (const day of daysOf(week.week) ?? []) {
    const stored = week.availableDaysInSelectedTimeZone?.find((each) => readDate(each.date)?.equals(day));
    const ranges = (stored?.timeRanges ?? []).flatMap((text) => readRange(text) ?? []);
    const spanOf = (from: Temporal.PlainTime, to: Temporal.PlainTime): Span => ({
      from: instantOf(day, from, zone).epochMilliseconds,
      to: instantOf(day, to, zone).epochMilliseconds,
    });
    if (ranges.length) available.push(...ranges.map(({ from, to }) => spanOf(from, to)).filter((s) => s.from < s.to));
    else unavailable.push(spanOf(Temporal.PlainTime.from('00:00'), Temporal.PlainTime.from('23:59')));
  }
  return { available, unavailable };
}
