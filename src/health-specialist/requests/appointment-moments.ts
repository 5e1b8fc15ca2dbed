import type { ServiceRequest } from '../../core/records/service-requests';
import { dayInWords, isKnownZone, readInstant, write } from '../../core/time/texts';

interface ShownMoment {
  date: string;
  /** "13:30", or "13:30 to 21:30" with an end; that has its day if it is another one. */
  time: string;
  /** Whether this is the facility's time, or else this device's. */
  isFacility: boolean;
}

/**
 * A moment of an appointment, or the time until another one, in the facility's time zone, if that is known, and in the
 * specialist's own. Empty without a date.
 */
export function shownMoments(
  request: ServiceRequest,
  moment: string | null | undefined,
  ownZone: string,
  until?: string | null,
): ShownMoment[] {
  const instant = readInstant(moment);
  if (!instant) return [];
  const end = readInstant(until);
  const facility = request.facilityLocation?.timeZoneInfo?.id;
  const shown = (zone: string, isFacility: boolean): ShownMoment => {
    const [from, to] = [instant.toZonedDateTimeISO(zone), end?.toZonedDateTimeISO(zone)];
    const isSameDay = to?.toPlainDate().equals(from.toPlainDate());
    const times = [write(from, 'HH:mm'), to && write(to, isSameDay ? 'HH:mm' : 'ccc, MMM d, HH:mm')];
    return { date: dayInWords(from.toPlainDate().toString()), time: times.filter(Boolean).join(' to '), isFacility };
  };
  const own = shown(ownZone, false);
  return facility && isKnownZone(facility) ? [shown(facility, true), own] : [own];
}
