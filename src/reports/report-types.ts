import { VendorFeature } from '../core/records/users';

/** The reports, in the order in which they are offered. Organizations with pre-orders have that report alone. */
export const reportTypes = [
  { type: 'User Report', value: 'UserReport', path: 'userreports', feature: `!${VendorFeature.Ovel}` },
  { type: 'Audit Report', value: 'AuditReport', path: 'auditReports', feature: `!${VendorFeature.Ovel}` },
  {
    type: 'Service Request Report',
    value: 'ServiceRequestReport',
    path: 'servicerequestreport',
    feature: `!${VendorFeature.Ovel}`,
  },
  { type: 'Preorders', value: 'Preorders', path: 'preorder', feature: VendorFeature.Ovel },
] as const;
export type ReportType = (typeof reportTypes)[number]['type'];

const marks: readonly (readonly [string, ReportType])[] = [
  ['userreports', 'User Report'],
  ['servicerequest', 'Service Request Report'],
  ['preorder', 'Preorders'],
  ['auditReports', 'Audit Report'],
];

/** The report that an address shows; of several marks the last one counts. */
export function reportTypeOf(address: string): ReportType | undefined {
  return marks.findLast(([mark]) => address.includes(mark))?.[1];
}
