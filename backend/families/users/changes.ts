import { AppConstants } from '../../../src/core/records/app-constants.ts';
import { buildProcedureHierarchy } from '../../../src/core/records/procedures.ts';
import type { CredentialRecord, GeoLocation, UserAddress, UserRecord } from '../../../src/core/records/users.ts';
import { Failure } from '../../endpoint.ts';
import { lineOf, listOf, membersOf, textOf } from '../../input.ts';
import type { Store } from '../../store.ts';
import { notificationSettingsOf } from '../notifications/notify.ts';
import { proceduresOf } from '../procedures/tree.ts';
import { tagsOf } from '../tags.ts';
import { organizationsOf, type StoredUser } from './people.ts';

/**
 * Who may change a field by saving a user: "all" means every user in the own record and administrators in any,
 * "specialist" only specialists in their own, "administrator" only administrators in that of a specialist. A sent field
 * that the caller may not change is ignored without an error, so every field of a user has to be listed here.
 */
const writers = {
  firstName: 'all',
  lastName: 'all',
  countryCode: 'all',
  contactNumber: 'all',
  address: 'all',

  location: 'specialist',
  preferredLocation: 'specialist',
  locationType: 'specialist',
  autoArrival: 'specialist',
  mileageTrackerEnabled: 'specialist',

  procedures: 'administrator',
  tags: 'administrator',
  credentials: 'administrator',

  id: 'nobody',
  role: 'nobody',
  vendorName: 'nobody',
  services: 'nobody',
  isZIDMFAEnabled: 'nobody',
  isCustomMfaEnabled: 'nobody',
  // Set by the enrolment.
  invitedStatus: 'nobody',
  isDataPrivacyTermsAccepted: 'nobody',
  enrolledDate: 'nobody',
  invitedDate: 'nobody',
  invitationHistory: 'nobody',
  lastUpdated: 'nobody',
  lastLogin: 'nobody',
} as const satisfies Record<keyof StoredUser, 'all' | 'specialist' | 'administrator' | 'nobody'>;

type Writers = typeof writers;
type Field = { [Name in keyof Writers]: Writers[Name] extends 'nobody' ? never : Name }[keyof Writers];

function fieldsOf(writer: 'specialist' | 'administrator', { role }: StoredUser): readonly Field[] {
  const names = Object.keys(writers) as (keyof Writers)[];
  const isOpen = (name: keyof Writers): name is Field =>
    writers[name] === 'all' || (role === 'HealthSpecialist' && writers[name] === writer);
  return names.filter(isOpen);
}

/** Fields that users may change in their own record. The enrolment can set further ones. */
export const ownFields = (user: StoredUser): readonly Field[] => fieldsOf('specialist', user);

/** Fields that administrators may change in the record of somebody else. */
export const managedFields = (user: StoredUser): readonly Field[] => fieldsOf('administrator', user);

export function readAddress(value: unknown): UserAddress | null {
  if (value === null || value === undefined) return null;
  const sent = membersOf<UserAddress>(value);
  return {
    addressLine1: textOf(sent.addressLine1, 'The first address line', AppConstants.AddressLength),
    addressLine2: textOf(sent.addressLine2, 'The second address line', AppConstants.AddressLength),
    city: textOf(sent.city, 'The city', 50),
    state: textOf(sent.state, 'The state', 50),
    country: textOf(sent.country, 'The country', 50),
    zipCode: textOf(sent.zipCode, 'The zip code', AppConstants.ZipcodeLength),
  };
}

export function readName(value: unknown, label: string, longest: number = AppConstants.UserNameLength): string {
  const name = lineOf(value, label, longest);
  if (!name) throw new Failure(400, `${label} is missing`);
  return name;
}

function readPosition(value: unknown): GeoLocation | null {
  if (value === null || value === undefined) return null;
  const { latitude, longitude, lastTimeUpdatedLocation } = membersOf<GeoLocation>(value);
  const valid = (degrees: unknown, limit: number): degrees is number =>
    typeof degrees === 'number' && Math.abs(degrees) <= limit;
  if (!valid(latitude, 90) || !valid(longitude, 180)) throw new Failure(400, 'The position is not valid');
  const time = textOf(lastTimeUpdatedLocation, 'The time of the position', 40);
  return { latitude, longitude, ...(time ? { lastTimeUpdatedLocation: time } : {}) };
}

function readCredential(value: unknown): CredentialRecord {
  const sent = membersOf<CredentialRecord>(value);
  const date = (text: unknown, label: string): string => {
    const moment = textOf(text, label, 40);
    if (moment && Number.isNaN(Date.parse(moment))) throw new Failure(400, `${label} is not a date`);
    return moment;
  };
  return {
    name: readName(sent.name, 'The name of the credential', 50),
    credentialId: textOf(sent.credentialId, 'The id of the credential', 50),
    issuingOrg: textOf(sent.issuingOrg, 'The issuing organization', 100),
    issueDate: date(sent.issueDate, 'The issue date'),
    expiryDate: date(sent.expiryDate, 'The expiry date') || null,
    isExpiryAvailable: sent.isExpiryAvailable === true,
  };
}

/** The user with the sent values of these fields. Values that have not changed are not checked. */
export function changed(store: Store, user: StoredUser, body: unknown, fields: readonly Field[]): StoredUser {
  const sent = membersOf<UserRecord>(body);
  const ids = (value: unknown, id: 'procedureId' | 'id'): string[] =>
    listOf(value, 'The list').map((each) => String(membersOf<Record<string, unknown>>(each)[id]));
  const readers: Record<Field, () => unknown> = {
    firstName: () => readName(sent.firstName, 'The first name'),
    lastName: () => readName(sent.lastName, 'The last name'),
    countryCode: () => textOf(sent.countryCode, 'The country code', 8),
    contactNumber: () => textOf(sent.contactNumber, 'The contact number', AppConstants.ContactNumberLength),
    address: () => readAddress(sent.address),
    location: () => readPosition(sent.location),
    preferredLocation: () => readPosition(sent.preferredLocation),
    locationType: () => (sent.locationType === 1 ? 1 : 0),
    autoArrival: () => sent.autoArrival === true,
    mileageTrackerEnabled: () => sent.mileageTrackerEnabled === true,
    procedures: () =>
      ids(sent.procedures, 'procedureId').flatMap((id) => {
        const procedure = proceduresOf(store).get(user.vendorName, id);
        return procedure ? [buildProcedureHierarchy(procedure)] : [];
      }),
    tags: () => ids(sent.tags, 'id').flatMap((id) => tagsOf(store).get(user.vendorName, id) ?? []),
    credentials: () => listOf(sent.credentials, 'The list of credentials').map(readCredential),
  };
  const values = fields
    .filter((field) => sent[field] !== undefined && JSON.stringify(sent[field]) !== JSON.stringify(user[field]))
    .map((field) => [field, readers[field]()] as const);
  return { ...user, ...Object.fromEntries(values), lastUpdated: new Date().toISOString() };
}

/**
 * Applies the enrolment. Accepted terms stay accepted. They make an invited user active, with the organization's
 * notification settings for the role.
 */
export function enrolled(store: Store, user: StoredUser, body: unknown): StoredUser {
  const sent = membersOf<UserRecord>(body);
  const isDataPrivacyTermsAccepted = user.isDataPrivacyTermsAccepted || sent.isDataPrivacyTermsAccepted === true;
  const enrols = user.invitedStatus === 'Invited' && sent.invitedStatus === 'Active' && isDataPrivacyTermsAccepted;
  if (!enrols) return { ...user, isDataPrivacyTermsAccepted };

  const defaults = organizationsOf(store)
    .get('', user.vendorName)
    ?.organizationSettings.find(({ role }) => role === user.role);
  const settings = notificationSettingsOf(store);
  if (defaults && !settings.get('', user.id)) {
    settings.put('', user.id, { id: user.id, role: user.role, settings: defaults.settings });
  }
  return {
    ...user,
    isDataPrivacyTermsAccepted,
    invitedStatus: 'Active',
    enrolledDate: new Date().toISOString(),
  };
}
