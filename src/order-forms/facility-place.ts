import type { FacilityLocation } from '../core/records/order-forms';
import { writeInstant } from '../core/time/texts';
import { isSameZone } from '../core/time/zones';
import { distance, type SelectedCoordinate } from '../maps/map-service';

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
    ...(address !== before?.address && { lastTimeUpdatedLocation: writeInstant(Temporal.Now.instant()) }),
    timeZoneInfo: before?.timeZoneInfo && isSame ? before.timeZoneInfo : timeZoneInfo!,
  };
}

/** Whether an address is that of another place. Some begin with the name of what stands there, others do not. */
export function isOtherAddress(one = '', other = ''): boolean {
  return !one.includes(other) && !other.includes(one);
}

/** The fields of the ordering facility that belong to its place, besides the address. */
export const placeFields = ['facility', 'city'] as const;

/**
 * The text of such a field once the user has picked another place. What the map does not know is emptied, so that the
 * user is asked for it. A typed text stays: it may already be meant for the new place.
 */
export function textAtPlace(
  key: (typeof placeFields)[number],
  { name, address = '' }: SelectedCoordinate,
  { text, isTyped }: { text: string; isTyped: boolean },
): string {
  if (key === 'facility' && name) return name;
  const isThere = key === 'city' && address.toLowerCase().includes(text.toLowerCase());
  return isTyped || isThere ? text : '';
}

/** In metres. No city is wider, and no facility has its buildings further apart. */
const farAway = 50_000;

/**
 * Why an order cannot go to a place although its form leaves the address free: the form fixes the name or the city of the
 * facility, and the services keep both. `fixed` holds these texts.
 */
export function farPlaceFault(
  given: FacilityLocation | null | undefined,
  place: FacilityLocation | null | undefined,
  fixed: readonly string[],
): string | undefined {
  const names = fixed.filter(Boolean).join(', ');
  return names && given && place && distance(given, place) > farAway
    ? `This order form is only for ${names}`
    : undefined;
}
