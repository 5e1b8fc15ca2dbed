import type { FacilityLocation } from '../core/records/order-forms';
import { writeInstant } from '../core/time/texts';
import { isSameZone } from '../core/time/zones';
import type { SelectedCoordinate } from '../maps/map-service';

/**
 * The place of a facility after the map has reported a point. A typed address stays until the user picks another point.
 */
export function placeOnMap(before: FacilityLocation | null | undefined, report: SelectedCoordinate): FacilityLocation {
  const { lat: latitude, long: longitude, address: found = '', timeZoneInfo, isGiven } = report;
  const address = (isGiven && before?.address) || found;
  // The map describes a time zone as it is today, with or without summer time. If the zone is still the same, keep the
  // stored description.
  const isSame = !timeZoneInfo || isSameZone(timeZoneInfo.id, before?.timeZoneInfo?.id ?? '');
  return {
    ...before,
    latitude,
    longitude,
    address,
    lastTimeUpdatedLocation: writeInstant(Temporal.Now.instant()),
    timeZoneInfo: before?.timeZoneInfo && isSame ? before.timeZoneInfo : timeZoneInfo!,
  };
}
