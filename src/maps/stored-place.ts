import { type GeoLocation, LocationType, type UserRecord } from '../core/records/users';

/** The member of a specialist's record that holds the place of each choice. */
export const placeMember = {
  [LocationType.CurrentLocation]: 'location',
  [LocationType.PreferredLocation]: 'preferredLocation',
} as const;

/** Zero means unknown in these records. */
export function isPresent(place: GeoLocation | null | undefined): place is GeoLocation {
  return Boolean(place?.latitude && place.longitude);
}

/** Whether it is known where a specialist starts from. Without that nothing is offered to them. */
export function hasStoredPlace(record: UserRecord): boolean {
  return isPresent(record[placeMember[record.locationType ?? LocationType.CurrentLocation]]);
}
