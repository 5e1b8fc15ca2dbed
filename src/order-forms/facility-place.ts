import type { FacilityLocation } from '../core/records/order-forms';
import { writeInstant } from '../core/time/texts';
import { isSameZone } from '../core/time/zones';
import type { SelectedCoordinate } from '../maps/map-service';

/** Where a facility lies after its own map has reported a point. What the user has typed stays until another one is picked. */
export function placeOnMap(before: FacilityLocation | null | undefined, report: SelectedCoordinate): FacilityLocation {
  const { lat: latitude, long: longitude, address: found = '', timeZoneInfo, isGiven } = report;
  const address = (isGiven && before?.address) || found;
  // The map tells a zone by today's clocks; as long as it is the same one, the stored words about it stay.
  const isSame = !timeZoneInfo || isSameZone(timeZoneInfo.id, before?.timeZoneInfo?.id ?? '');
  return {
    ...before,
    latitude,
    longitude,
    address,
    ...(address !== before?.address && { lastTimeUpdatedLocation: writeInstant(Temporal.Now.instant()) }),
    timeZoneInfo: before?.timeZoneInfo && isSame ? before.timeZoneInfo : timeZoneInfo!,
  };
}
