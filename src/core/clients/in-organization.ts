/** The backend acts for the organization that this header names. */
export const organizationHeader = 'vendor-id';

/** The header of a call that is about another organization than the working one. */
export function inOrganization(organizationId: string | undefined): Record<string, string> | undefined {
  return organizationId ? { [organizationHeader]: organizationId } : undefined;
}
