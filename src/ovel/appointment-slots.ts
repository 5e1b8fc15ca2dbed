import type { OvelAppointment } from '../core/records/pre-orders';
import { readDate, readTime } from '../core/time/texts';
import { isOffered } from './preorder-times';

/** Start and end of a slot such as "09:00 AM - 09:30 AM", with the spaces that it has there. */
export function slotTimes(slot: string): { startTime: string; endTime: string } {
  const [startTime = '', endTime = ''] = slot.split('-').map((text) => text.replace(/[\r\n]/g, ''));
  return { startTime, endTime };
}

/**
 * The slots that can be chosen on a day: none on past days and on weekdays without appointments, and today only those
 * that have not begun.
 */
export function openSlots(
  day: string,
  { slotsList = [], availability }: OvelAppointment,
  now: Temporal.PlainDateTime,
): readonly string[] {
  const date = readDate(day);
  const order = date && Temporal.PlainDate.compare(date, now.toPlainDate());
  if (!date || order! < 0 || !isOffered(date, availability?.days)) return [];
  if (order! > 0) return slotsList;
  const minute = now.toPlainTime().round({ smallestUnit: 'minute', roundingMode: 'floor' });
  return slotsList.filter((slot) => {
    const start = readTime(slotTimes(slot).startTime);
    return start && Temporal.PlainTime.compare(start, minute) >= 0;
  });
}

/** What is wrong with a day that the customer has picked. */
export function dayFault(day: string, { availability }: OvelAppointment, today: Temporal.PlainDate): string | null {
  const date = readDate(day);
  if (date && Temporal.PlainDate.compare(date, today) < 0) return 'Only future dates are allowed';
  if (!date || !isOffered(date, availability?.days)) {
    return 'Select a different date for availability and confirmation.';
  }
  return null;
}
