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

/** How many days it takes to the working day with this number after `today`, or before it. */
export function toWorkday(today: string, number: number): number {
  const step = Math.sign(number);
  let days = 0;
  for (let left = Math.abs(number); left > 0;) {
    days += step;
    if (new Date(day(today, days)).getUTCDay() % 6) left--;
  }
  return days;
}
