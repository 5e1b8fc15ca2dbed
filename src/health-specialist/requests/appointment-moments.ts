import type { ServiceRequest } from '../../core/records/service-requests';
import { dayInWords, isKnownZone, readInstant, write } from '../../core/time/texts';

interface ShownMoment {
  date: string;
  time: string;
  /** Whether this is the facility's time, or else this device's. */
  isFacility: boolean;
}

/**
 * A moment of an appointment in the facility's time zone, if that is known, and in the specialist's own. Empty without
 * a date.
 */
export function shownMoments(
  request: ServiceRequest,
  moment: string | null | undefined,
  ownZone: string,
): ShownMoment[] {
  const instant = readInstant(moment);
  if (!instant) return [];
  const facility = request.facilityLocation?.timeZoneInfo?.id;
  const shown = (zone: string, isFacility: boolean): ShownMoment => {
    const clock = instant.toZonedDateTimeISO(zone);
    return { date: dayInWords(clock.toPlainDate().toString()), time: write(clock, 'HH:mm'), isFacility };
  };
  const own = shown(ownZone, false);
  return facility && isKnownZone(facility) ? [shown(facility, true), own] : [own];
}
