import type { ServiceRequest } from '../../core/records/service-requests';
import { knownZone, readInstant, write } from '../../core/time/texts';

interface ShownMoment {
  date: string;
  time: string;
  /** By the clocks of the facility; otherwise by those of this device. */
  isFacility: boolean;
}

/** A moment of an appointment in the facility's zone, where that is known, and in the specialist's own one; none without a date. */
export function shownMoments(request: ServiceRequest, moment: string | null | undefined): ShownMoment[] {
  const instant = readInstant(moment);
  if (!instant) return [];
  const facility = request.facilityLocation?.timeZoneInfo;
  const shown = (zone: string, isFacility: boolean): ShownMoment => {
    const clock = instant.toZonedDateTimeISO(zone);
    return { date: write(clock, 'MM/DD/YYYY'), time: write(clock, 'HH:mm'), isFacility };
  };
  const own = shown(Temporal.Now.timeZoneId(), false);
  return facility ? [shown(knownZone(facility.id), true), own] : [own];
}
