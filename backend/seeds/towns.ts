import type { UserAddress } from '../../src/core/records/users.ts';

interface Town {
  state: string;
  country: string;
  countryCode: string;
  /** Where its telephone numbers begin; two digits follow. */
  telephone: string;
  language: string;
  latitude: number;
  longitude: number;
  /** Streets with their postal codes. */
  streets: Record<string, string>;
}

const germany = { country: 'Germany', countryCode: '+49', language: 'German' };
const unitedStates = { country: 'United States', countryCode: '+1', language: 'English' };

/** Where people live. */
const towns = {
  Berlin: {
    ...germany,
    state: 'Berlin',
    telephone: '3055510',
    latitude: 52.5,
    longitude: 13.4,
    streets: {
      Gartenstrasse: '10115',
      Kastanienallee: '10435',
      Uferweg: '10997',
      Schillerstrasse: '10627',
      Rosenweg: '12349',
      Bergstrasse: '12169',
      Wiesenweg: '10365',
    },
  },
  Potsdam: {
    ...germany,
    state: 'Brandenburg',
    telephone: '33155510',
    latitude: 52.39,
    longitude: 13.06,
    streets: { Mittelstrasse: '14467', Kirschallee: '14469', Seestrasse: '14482' },
  },
  Hamburg: {
    ...germany,
    state: 'Hamburg',
    telephone: '4055510',
    latitude: 53.55,
    longitude: 9.98,
    streets: { Deichweg: '20459', Marktstrasse: '20357', Lindenallee: '20259', Elbchaussee: '22763' },
  },
  London: {
    country: 'United Kingdom',
    countryCode: '+44',
    language: 'English',
    state: 'Greater London',
    telephone: '20794601',
    latitude: 51.5,
    longitude: -0.12,
    streets: { 'Station Road': 'N16 8EL', 'Church Lane': 'W5 2QR', 'Victoria Street': 'E15 4LB' },
  },
  'New York': {
    ...unitedStates,
    state: 'New York',
    telephone: '21255501',
    latitude: 40.72,
    longitude: -73.99,
    streets: { 'Willow Street': '11201', 'Madison Street': '10002', 'Grand Avenue': '11238' },
  },
  Chicago: {
    ...unitedStates,
    state: 'Illinois',
    telephone: '31255501',
    latitude: 41.88,
    longitude: -87.65,
    streets: { 'Maple Avenue': '60614', 'Oak Street': '60610' },
  },
  'San Francisco': {
    ...unitedStates,
    state: 'California',
    telephone: '41555501',
    latitude: 37.76,
    longitude: -122.44,
    streets: { 'Hill Street': '94114', 'Pine Street': '94109' },
  },
  Kolkata: {
    country: 'India',
    countryCode: '+91',
    language: 'Bengali',
    state: 'West Bengal',
    telephone: '33555501',
    latitude: 22.56,
    longitude: 88.36,
    streets: { 'Lake Road': '700029', 'Temple Street': '700012' },
  },
  Kathmandu: {
    country: 'Nepal',
    countryCode: '+977',
    language: 'Nepali',
    state: 'Bagmati',
    telephone: '15555501',
    latitude: 27.71,
    longitude: 85.32,
    streets: { 'Garden Path': '44600' },
  },
} satisfies Record<string, Town>;

export type TownName = keyof typeof towns;

export function townNamed(name: TownName): Town {
  return towns[name];
}

/** The house and the telephone of the person with this number. Neighbours in a list live in different streets. */
export function homeIn(name: TownName, i: number): { address: UserAddress; countryCode: string; telephone: string } {
  const { state, country, countryCode, telephone, streets } = townNamed(name);
  const [street, zipCode] = Object.entries(streets)[i % Object.keys(streets).length]!;
  return {
    address: {
      addressLine1: `${((i * 17) % 89) + 1} ${street}`,
      addressLine2: i % 4 === 1 ? 'Second floor' : '',
      city: name,
      state,
      country,
      zipCode,
    },
    countryCode,
    telephone: `${telephone}${String(i % 100).padStart(2, '0')}`,
  };
}
