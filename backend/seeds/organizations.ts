import type { OrganizationRoleSettings, VendorFeature } from '../../src/core/records/users.ts';
import { defaultSettings, topicSetting } from '../families/notifications/topics.ts';
import { organizationsOf, type StoredOrganization } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { homeIn, type TownName, townNamed } from './towns.ts';

/** What new users of the organization begin with. */
function settings(id: string, ...further: string[]): OrganizationRoleSettings[] {
  return (['HealthSpecialist', 'Requester'] as const).map((role) => ({
    ...defaultSettings(role),
    id: `${id}-${role}`,
    settings: [...defaultSettings(role).settings, ...further.map((title) => topicSetting(title))],
  }));
}

interface Special extends Partial<StoredOrganization> {
  features?: VendorFeature[];
  town?: TownName;
}

const organizations: Record<string, Special> = {
  Northfield: { organizationSettings: settings('Northfield', 'Monthly summary') },
  Southbank: { town: 'Hamburg', features: ['remote'], organizationSettings: settings('Southbank') },
  Westbridge: { town: 'New York', features: ['ovel', 'ovel_updateAndNotify'] },
  Harbourview: {
    town: 'Hamburg',
    organizationSettings: settings('Harbourview'),
    customMfaSettings: { Administrator: true },
    zidmfaSettings: { HealthSpecialist: true },
  },
  Eastgate: { profileStatus: 'Pending', address: null },
};

/** Northfield is at its clinic. */
const main = { addressLine1: '12 Lindenstrasse', addressLine2: '', zipCode: '10969' };

export function seedOrganizations(store: Store): void {
  for (const [i, [id, { town = 'Berlin', ...special }]] of Object.entries(organizations).entries()) {
    const { address, countryCode, telephone } = homeIn(town, i + 90);
    const { latitude, longitude } = townNamed(town);
    organizationsOf(store).put('', id, {
      id,
      vendorOrganisationName: id,
      emailID: `office@${id.toLowerCase()}.example.org`,
      countryCode,
      phoneNumber: telephone,
      address: i ? address : { ...address, ...main },
      location: { latitude, longitude },
      isTwilioOn: true,
      profileStatus: 'Completed',
      features: [],
      organizationSettings: [],
      ...special,
    });
  }
}
