import type { FacilityLocation, TimeZoneInfo } from '../../../src/core/records/order-forms.ts';
import { Failure } from '../../endpoint.ts';
import { membersOf, textOf } from '../../input.ts';

export function degrees(value: unknown, limit: number): number {
  if (typeof value !== 'number' || !(Math.abs(value) <= limit))
    throw new Failure(400, 'Please set the facility on the map');
  return value;
}

/** Reads the facility as picked on the map. Mileage and arrival are ignored: only the backend sets them. */
export function readFacility(sent: unknown): FacilityLocation {
  const facility = membersOf<FacilityLocation>(sent);
  const zone = membersOf<TimeZoneInfo>(facility.timeZoneInfo ?? {});
  const updated = textOf(facility.lastTimeUpdatedLocation, 'The time of the location');
  return {
    latitude: degrees(facility.latitude, 90),
    longitude: degrees(facility.longitude, 180),
    address: textOf(facility.address, 'The address'),
    ...(updated ? { lastTimeUpdatedLocation: updated } : {}),
    timeZoneInfo: {
      dayLightSavings: textOf(zone.dayLightSavings, 'The time zone'),
      displayName: textOf(zone.displayName, 'The time zone'),
      id: textOf(zone.id, 'The time zone'),
      standardOffSet: textOf(zone.standardOffSet, 'The time zone'),
    },
  };
}
