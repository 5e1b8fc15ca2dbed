import vendorLabels from '../../assets/json/vendor-label.json';

/** The name that users know an organization by. */
export function organizationLabel(organizationId: string): string {
  const id = organizationId.toLowerCase();
  return Object.entries(vendorLabels).find(([part]) => id.includes(part))?.[1] ?? organizationId;
}
