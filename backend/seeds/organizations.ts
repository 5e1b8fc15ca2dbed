import type { OrganizationRoleSettings, VendorFeature } from '../../src/core/records/users.ts';
import { defaultSettings, topicSetting } from '../families/notifications/topics.ts';
import { organizationsOf, type StoredOrganization } from '../families/users/people.ts';
import type { Store } from '../store.ts';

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
}

const organizations: Record<string, Special> = {
  Northfield: { organizationSettings: settings('Northfield', 'Monthly summary') },
  Southbank: { features: ['remote'], organizationSettings: settings('Southbank') },
  Westbridge: { features: ['ovel', 'ovel_updateAndNotify'] },
  Harbourview: {
    organizationSettings: settings('Harbourview'),
    customMfaSettings: { Administrator: true },
    zidmfaSettings: { HealthSpecialist: true },
  },
  Eastgate: { profileStatus: 'Pending', address: null },
};

export function seedOrganizations(store: Store): void {
  for (const [id, special] of Object.entries(organizations)) {
    organizationsOf(store).put('', id, {
      id,
      vendorOrganisationName: id,
      emailID: `office@${id.toLowerCase()}.example.org`,
      countryCode: '+49',
      phoneNumber: '305550100',
      address: {
        addressLine1: '12 Lindenstrasse',
        addressLine2: '',
        city: 'Berlin',
        state: 'Berlin',
        country: 'Germany',
        zipCode: '10969',
      },
      location: { latitude: 52.5, longitude: 13.4 },
      isTwilioOn: true,
      profileStatus: 'Completed',
      features: [],
      organizationSettings: [],
      ...special,
    });
  }
}
