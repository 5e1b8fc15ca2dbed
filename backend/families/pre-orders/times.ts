import { WEEKDAY_NAMES } from '../../../src/core/records/app-constants.ts';
import type { OvelPreorderForm, PreorderAvailability, PreorderFacility } from '../../../src/core/records/pre-orders.ts';
import { temporalReady } from '../../../src/core/time/temporal.ts';
import { instantOf, readDate, readTime, write } from '../../../src/core/time/texts.ts';
import { Failure } from '../../endpoint.ts';
import { textOf } from '../../input.ts';
import { zoneOf } from '../../outside/maps.ts';

await temporalReady;

const minute = 60_000;

/** The zone in which a day ends last. */
const lastZone = 'Etc/GMT+12';

/** A day as it is stored, "2026/03/05", from any form in which it is sent; `undefined` for an empty one. */
export function dayOf(sent: unknown): string | undefined {
  const text = textOf(sent, 'The appointment date');
  if (!text) return undefined;
  const day = readDate(text) ?? readDate(text.slice(0, 10));
  if (!day) throw new Failure(400, 'The appointment date is not a date');
  return write(day, 'YYYY/MM/DD');
}

/** A time as it is stored, "09:30 AM"; `undefined` for an empty one. */
export function clockOf(sent: unknown, label = 'The start time'): string | undefined {
  const text = textOf(sent, label);
  if (!text) return undefined;
  const time = readTime(text);
  if (!time) throw new Failure(400, `${label} is not a time`);
  return write(time, 'hh:mm A');
}

/** A form that was never saved offers every day. */
export function daysOf({ availability, isPreOrderFormUpdated }: OvelPreorderForm): readonly string[] {
  return isPreOrderFormUpdated ? (availability?.days ?? []) : WEEKDAY_NAMES;
}

/** The whole slots between the first and the last time of a day: "09:00 AM - 09:30 AM". */
export function slotsOf({ startTime, endTime, slotDuration = 0 }: PreorderAvailability = {}): string[] {
  const [first, last] = [startTime, endTime].map((text) => {
    const time = readTime(text);
    return time ? time.hour * 60 + time.minute : NaN;
  }) as [number, number];
  const text = (minutes: number) => write(new Temporal.PlainTime(Math.floor(minutes / 60), minutes % 60), 'hh:mm A');
  const slots: string[] = [];
  if (!(slotDuration > 0)) return slots;
  for (let start = first; start + slotDuration <= last; start += slotDuration) {
    slots.push(`${text(start)} - ${text(start + slotDuration)}`);
  }
  return slots;
}

/** The end of an appointment that begins at `startTime`. */
export function endOf(startTime: string | undefined, { slotDuration }: PreorderAvailability = {}): string | undefined {
  const start = readTime(startTime);
  return start && slotDuration ? write(start.add({ minutes: slotDuration }), 'hh:mm A') : undefined;
}

/** The facility with its time zone, by which its appointments are judged. A typed address alone has none. */
export function zoned(facility: PreorderFacility | undefined): PreorderFacility | undefined {
  const { latitude, longitude, timeZoneInfo } = facility ?? {};
  if (latitude === undefined || longitude === undefined) return facility;
  return { ...facility, timeZoneInfo: { ...timeZoneInfo, id: zoneOf({ latitude, longitude }) } };
}

/**
 * Refuses an appointment that is incomplete, in the past, or on a day that the form does not offer. `agreed` is a day that
 * may stay: the form may have offered it then.
 */
export function requireFutureAppointment(
  date: string | undefined,
  startTime: string | undefined,
  form: OvelPreorderForm,
  agreed?: string,
): void {
  const [day, time] = [readDate(date), readTime(startTime)];
  if (!day || !time) throw new Failure(400, 'Please choose date and time of the appointment');
  const zone = zoned(form.facilityLocation)?.timeZoneInfo?.id ?? lastZone;
  // A slot that begins in the current minute is still accepted.
  if (instantOf(day, time, zone).epochMilliseconds <= Date.now() - minute) {
    throw new Failure(400, 'This time has already passed. Please choose another one.');
  }
  if (date !== agreed && !daysOf(form).includes(WEEKDAY_NAMES[day.dayOfWeek % 7]!)) {
    throw new Failure(400, 'There are no appointments on this day of the week. Please choose another one.');
  }
}
