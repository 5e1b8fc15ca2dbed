import vendorLabels from '../../assets/json/vendor-label.json';
import type { StoredState } from '../stored/stored-state';

/** The name that users know an organization by. */
export function organizationLabel(organizationId: string): string {
  const id = organizationId.toLowerCase();
  return Object.entries(vendorLabels).find(([part]) => id.includes(part))?.[1] ?? organizationId;
}

/** The name of the organization that a tab works for. */
export function workingOrganization(tab: StoredState['tab']): string {
  const working = tab.get('vendorId') ?? '';
  // `vendorId` is in lower case. An organization without another name is called by its id as the list writes it.
  const known = tab.get('Vendors')?.find(({ organizationId }) => organizationId.toLowerCase() === working);
  return organizationLabel(known?.organizationId ?? working);
}

/** Tells somebody who is no longer a member. */
export function lostAccess(organization: string): string {
  return `You no longer have access to ${organization}`;
}
