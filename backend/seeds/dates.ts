import { Temporal } from 'temporal-polyfill';

/** "2026-03-05" some days after `today`, or before it. */
export function day(today: string, days: number): string {
  return Temporal.PlainDate.from(today).add({ days }).toString();
}

/** A clock time some days after `today`, at a facility in `zone`, as it is stored. */
export function moment(today: string, days: number, time = '09:00', zone = 'Europe/Berlin'): string {
  const local = Temporal.PlainDate.from(today).add({ days }).toPlainDateTime(time);
  return new Date(local.toZonedDateTime(zone).epochMilliseconds).toISOString();
}
