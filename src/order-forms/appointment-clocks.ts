import type { AppointmentDetailEntry } from '../core/records/service-requests';
import { instantOf, knownZone, readDate, readTime, write } from '../core/time/texts';

const starts = { false: ['startDate', 'startTime'], true: ['shiftBasedStartDate', 'shiftBasedStartTime'] } as const;
const shiftEnd = ['shiftBasedEndDate', 'shiftBasedEndTime'] as const;

/**
 * What to tell somebody who enters an appointment in their own time zone: when it is at the facility, if the clocks
 * there differ, and that a time does not exist because clocks change that night.
 */
export function clockNotes(
  entry: Partial<AppointmentDetailEntry>,
  isShift: boolean,
  facilityZone: string | undefined,
  zone = Temporal.Now.timeZoneId(),
): string[] {
  const notes: string[] = [];
  const there: string[] = [];
  let isOther = false;
  for (const [date, time] of isShift ? [starts.true, shiftEnd] : [starts.false]) {
    const [day, clock] = [readDate(entry[date]), readTime(entry[time])];
    if (!day || !clock) continue;
    const own = instantOf(day, clock, zone).toZonedDateTimeISO(zone);
    if (!own.toPlainTime().equals(clock)) {
      const [typed, meant] = [write(clock, 'hh:mm A'), write(own, 'hh:mm A')];
      notes.push(`Clocks change on ${write(day, 'MM/DD/YYYY')}: ${typed} does not exist and becomes ${meant}.`);
    }
    const facility = own.withTimeZone(facilityZone ? knownZone(facilityZone) : zone);
    isOther ||= facility.offset !== own.offset;
    there.push(write(facility, 'MM/DD/YYYY, hh:mm A'));
  }
  return isOther ? [...notes, `At the facility: ${there.join(' to ')}`] : notes;
}
