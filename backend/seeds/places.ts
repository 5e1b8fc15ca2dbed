import type { FacilityLocation, TimeZoneInfo } from '../../src/core/records/order-forms.ts';
import type { TownName } from './towns.ts';

export interface Place {
  name: string;
  address: string;
  latitude: number;
  longitude: number;
  zone: TimeZoneInfo;
  town: TownName;
}

function zone(id: string, displayName: string, dayLightSavings = '01:00:00'): TimeZoneInfo {
  const [, sign = '', offset = '00:00'] = /^\(UTC([+-])?(\d\d:\d\d)?\)/.exec(displayName) ?? [];
  return { dayLightSavings, displayName, id, standardOffSet: `${sign.replace('+', '')}${offset}:00` };
}

const berlin = zone('Europe/Berlin', '(UTC+01:00) Berlin, Rome, Vienna');

/** Where the facilities lie; the map search knows them. */
export const places: readonly Place[] = [
  {
    name: 'Northfield Clinic Berlin',
    address: '12 Lindenstrasse, 10969 Berlin, Germany',
    latitude: 52.5,
    longitude: 13.4,
    zone: berlin,
    town: 'Berlin',
  },
  {
    name: 'Elbe Day Hospital',
    address: '4 Hafenweg, 20457 Hamburg, Germany',
    latitude: 53.54,
    longitude: 9.99,
    zone: berlin,
    town: 'Hamburg',
  },
  {
    name: 'Thames Surgery',
    address: '8 Quay Road, London, United Kingdom',
    latitude: 51.5,
    longitude: -0.11,
    zone: zone('Europe/London', '(UTC+00:00) London, Dublin, Lisbon'),
    town: 'London',
  },
  {
    name: 'Hudson Care Center',
    address: '210 River Street, New York, United States',
    latitude: 40.72,
    longitude: -74,
    zone: zone('America/New_York', '(UTC-05:00) Eastern Time (US and Canada)'),
    town: 'New York',
  },
  {
    name: 'Lake Shore Imaging',
    address: '77 Pier Avenue, Chicago, United States',
    latitude: 41.88,
    longitude: -87.62,
    zone: zone('America/Chicago', '(UTC-06:00) Central Time (US and Canada)'),
    town: 'Chicago',
  },
  {
    name: 'Bay Health Point',
    address: '5 Harbour Drive, San Francisco, United States',
    latitude: 37.78,
    longitude: -122.41,
    zone: zone('America/Los_Angeles', '(UTC-08:00) Pacific Time (US and Canada)'),
    town: 'San Francisco',
  },
  {
    name: 'Ganga Diagnostics',
    address: '31 Park Lane, Kolkata, India',
    latitude: 22.57,
    longitude: 88.36,
    zone: zone('Asia/Calcutta', '(UTC+05:30) Kolkata, Mumbai', '00:00:00'),
    town: 'Kolkata',
  },
  {
    name: 'Valley Health Post',
    address: '2 Temple Road, Kathmandu, Nepal',
    latitude: 27.71,
    longitude: 85.32,
    zone: zone('Asia/Kathmandu', '(UTC+05:45) Kathmandu', '00:00:00'),
    town: 'Kathmandu',
  },
  {
    name: 'Westend Day Clinic',
    address: '18 Ahornallee, 14050 Berlin, Germany',
    latitude: 52.51,
    longitude: 13.27,
    zone: berlin,
    town: 'Berlin',
  },
  {
    name: 'Havel Imaging Center',
    address: '9 Havelufer, 14467 Potsdam, Germany',
    latitude: 52.4,
    longitude: 13.05,
    zone: berlin,
    town: 'Potsdam',
  },
];

export function placeNamed(name: string): Place {
  const place = places.find((each) => each.name === name);
  if (!place) throw new Error(`No place is seeded as ${name}`);
  return place;
}

export function facilityAt({ latitude, longitude, address, zone }: Place): FacilityLocation {
  return { latitude, longitude, address, timeZoneInfo: zone };
}
