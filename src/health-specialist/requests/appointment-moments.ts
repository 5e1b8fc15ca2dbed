import type { ServiceRequest } from '../../core/records/service-requests';
import { dayInWords, isKnownZone, readInstant, write } from '../../core/time/texts';

interface ShownMoment {
  date: string;
  time: string;
  /** Until when, if the appointment has an end: "21:30", or "Thu, Jan 14, 06:00" on another day. */
  end: string | undefined;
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
    return {
      date: dayInWords(from.toPlainDate().toString()),
      time: write(from, 'HH:mm'),
      end: to && write(to, isSameDay ? 'HH:mm' : 'ccc, MMM d, HH:mm'),
      isFacility,
    };
  };
  const own = shown(ownZone, false);
  return facility && isKnownZone(facility) ? [shown(facility, true), own] : [own];
}
