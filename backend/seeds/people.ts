import type { CredentialRecord, UserAddress, UserRole } from '../../src/core/records/users.ts';
import { never, type StoredUser, usersOf } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { moment } from './dates.ts';

const mainAddress: UserAddress = {
  addressLine1: '12 Lindenstrasse',
  addressLine2: 'Second floor',
  city: 'Berlin',
  state: 'Berlin',
  country: 'Germany',
  zipCode: '10969',
};

type Special = Partial<StoredUser> & {
  /** The number of invitations; 1 if missing. */
  invitations?: number;
  neverSignedIn?: boolean;
};

const invited: Special = { invitedStatus: 'Invited', isDataPrivacyTermsAccepted: false, neverSignedIn: true };
const termsOpen: Special = { isDataPrivacyTermsAccepted: false };

/** Name, role, what is special, and the organizations, the home organization first. */
const people: [name: string, role: UserRole, special?: Special, ...organizations: string[]][] = [
  ['Ada Quinn', 'Administrator', {}, 'Northfield', 'Harbourview'],
  ['Leo Brandt', 'Administrator'],
  ['Amir Vance', 'Administrator', { address: null }],
  ['Gus Penn', 'Administrator', { contactNumber: '' }],
  ['Nina Cole', 'Administrator', invited],
  ['Paul Stern', 'Administrator', {}, 'Eastgate'],
  ['Rosa Lind', 'Administrator', {}, 'Southbank'],
  ['Olga Reed', 'Administrator', {}, 'Westbridge'],
  ['Tom Ives', 'Administrator', {}, 'Westbridge'],
  ['Sam Holt', 'SupportAdmin', {}, 'Northfield', 'Southbank', 'Westbridge', 'Harbourview', 'Eastgate'],
  ['Dora Finch', 'SupportAdmin', termsOpen, 'Northfield', 'Westbridge'],
  ['Rita Song', 'Requester'],
  ['Ravi Menon', 'Requester', { neverSignedIn: true }],
  ['Otto Klein', 'Requester', { isCustomMfaEnabled: true }],
  ['Emma Frost', 'Requester', { isCustomMfaEnabled: true, contactNumber: '' }],
  ['Zoe Hart', 'Requester', { isZIDMFAEnabled: true }],
  ['Ines Lopez', 'Requester', invited],
  ['Ivan Petrov', 'Requester', { ...invited, isDataPrivacyTermsAccepted: true }],
  ['Ella Moss', 'Requester', { invitedStatus: 'Inactive', invitations: 3 }],
  ['Uma Diaz', 'Requester', termsOpen],
  ["Nora O'Neil", 'Requester', { id: "nora.o'neil+north@example.org" }],
  ['Bea Wong', 'Requester', {}, 'Southbank'],
  ['Carl Dunn', 'Requester', {}, 'Southbank'],
  ['Hana Berg', 'HealthSpecialist', { autoArrival: true, mileageTrackerEnabled: true }],
  ['Hugo Marsh', 'HealthSpecialist'],
  ['Iris Wolf', 'HealthSpecialist'],
  ['Kira Nash', 'HealthSpecialist'],
  ['Liam Ford', 'HealthSpecialist'],
  ['Jonas Frey', 'HealthSpecialist'],
  ['Mona Shah', 'HealthSpecialist'],
  ['Noel Kaur', 'HealthSpecialist'],
  ['Oda Lund', 'HealthSpecialist', { ...invited, address: null }],
  ['Piet Vos', 'HealthSpecialist', { address: null }],
  ['Remy Fox', 'HealthSpecialist', { invitedStatus: 'Inactive' }],
  ['Vera Blum', 'HealthSpecialist', {}, 'Harbourview'],
];

const active = { invitedStatus: 'Active', isDataPrivacyTermsAccepted: true } as const;

/** Further organizations of some people, where they are something else. `isFirst`: it had invited before the others. */
const elsewhere: [name: string, organization: string, special: Partial<StoredUser> & { isFirst?: boolean }][] = [
  ['Leo Brandt', 'Southbank', { role: 'Requester' }],
  ['Amir Vance', 'Southbank', { role: 'Requester', isFirst: true }],
  ['Gus Penn', 'Eastgate', { isFirst: true }],
  ['Nina Cole', 'Southbank', active],
  ['Ella Moss', 'Southbank', active],
  ['Liam Ford', 'Southbank', {}],
  ['Piet Vos', 'Southbank', { invitedStatus: 'Invited', isDataPrivacyTermsAccepted: false }],
  ['Vera Blum', 'Southbank', {}],
  ['Tom Ives', 'Southbank', { role: 'Requester' }],
  ['Tom Ives', 'Harbourview', { role: 'Requester', invitedStatus: 'Inactive', isFirst: true }],
];

const firstNames = 'Alma Ben Clara David Elif Felix Greta Hamid Ida Jakob'.split(' ');
const lastNames = { Requester: 'Abel Costa Dietz Evans', HealthSpecialist: 'Young Zimmer' };

/** Ordinary people, so that lists have several pages. */
function more(role: 'Requester' | 'HealthSpecialist', count: number): typeof people {
  const names = lastNames[role].split(' ').flatMap((last) => firstNames.map((first) => `${first} ${last}`));
  return names.slice(0, count).map((name) => [name, role]);
}

const everybody = [...people, ...more('Requester', 40), ...more('HealthSpecialist', 14)];

/** The people whom the sign-in page lists first, in this order. */
export const mainPeople: readonly string[] = people.map(([name, , special]) => special?.id ?? addressOf(name));

/** The e-mail address of a seeded person. */
export function addressOf(name: string): string {
  const special = people.find((person) => person[0] === name)?.[2];
  return special?.id ?? `${name.toLowerCase().replace(' ', '.')}@example.org`;
}

function credentials(name: string, today: string): CredentialRecord[] {
  const credential = (title: string, number: number, ends?: number): CredentialRecord => ({
    name: title,
    credentialId: `C${number}`,
    issuingOrg: 'Medical Board Berlin',
    issueDate: moment(today, -700, '00:00'),
    isExpiryAvailable: ends !== undefined,
    ...(ends === undefined ? {} : { expiryDate: moment(today, ends, '00:00') }),
  });
  switch (name) {
    case 'Hana Berg':
      return [credential('Radiographer licence', 1001, 20), credential('Nursing diploma', 1002)];
    case 'Mona Shah':
      return [credential('Radiographer licence', 1003, -12)];
    case 'Noel Kaur':
      return [credential('Radiographer licence', 1004, -40), credential('First aid', 1005, -5)];
    default:
      return [];
  }
}

function specialist(name: string, index: number, today: string): Partial<StoredUser> {
  // Most of them around Berlin, a few in New York.
  const [latitude, longitude] = index > 40 && index % 9 === 8 ? [40.73, -73.99] : [52.5, 13.4];
  const position = {
    latitude: Number((latitude + (index % 7) * 0.02).toFixed(5)),
    longitude: Number((longitude + (index % 5) * 0.03).toFixed(5)),
    lastTimeUpdatedLocation: moment(today, -1, '16:20'),
  };
  return {
    procedures: [],
    tags: [],
    credentials: credentials(name, today),
    location: position,
    preferredLocation: position,
    locationType: 0,
    autoArrival: false,
    mileageTrackerEnabled: false,
  };
}

/** The records of a person, one for each organization. `i` varies telephone and days. */
export function person(
  [name, role, special = {}, ...organizations]: (typeof people)[number],
  i: number,
  today: string,
) {
  const { invitations = 1, neverSignedIn, ...fields } = special;
  const [firstName = '', lastName = ''] = name.split(' ');
  return (organizations.length ? organizations : ['Northfield']).map((organization, rank): StoredUser => {
    // The home organization has invited first.
    const first = -30 - ((i * 11) % 300) + rank;
    const history = Array.from({ length: invitations }, (_, n) => moment(today, first + n * 9, '10:15'));
    const enrolled = fields.invitedStatus !== 'Invited';
    return {
      id: addressOf(name),
      firstName,
      lastName,
      role,
      vendorName: organization,
      countryCode: '+49',
      contactNumber: `30555${String(1000 + i)}`,
      address: mainAddress,
      invitedStatus: 'Active',
      isDataPrivacyTermsAccepted: true,
      isZIDMFAEnabled: false,
      isCustomMfaEnabled: false,
      invitedDate: history[0]!,
      invitationHistory: history,
      ...(enrolled ? { enrolledDate: moment(today, first + 2, '08:40') } : {}),
      lastUpdated: moment(today, enrolled ? first + 3 : first, '11:05'),
      lastLogin: neverSignedIn ? never : moment(today, -1 - (i % 6), '07:45'),
      ...(role === 'HealthSpecialist' ? specialist(name, i, today) : {}),
      ...fields,
    };
  });
}

export function seedPeople(store: Store, today: string): void {
  const users = usersOf(store);
  for (const [i, each] of everybody.entries()) {
    for (const user of person(each, i, today)) users.put(user.vendorName, user.id, user);
  }
  for (const [name, organization, { isFirst, ...special }] of elsewhere) {
    const [home] = users.everywhere(addressOf(name));
    const invitedDate = moment(today, isFirst ? -400 : -5);
    const record = { ...home!, vendorName: organization, invitationHistory: [invitedDate], invitedDate, ...special };
    users.put(organization, record.id, record);
  }
}
