import { AdminRoute } from '../core/records/routes';
import { VendorFeature } from '../core/records/users';
import type { ReportFile } from './report';

/** What users have done. There is only the file. */
export const auditReport: ReportFile = {
  type: 'Audit Report',
  value: 'AuditReport',
  path: AdminRoute.AUDIT_REPORTS,
  feature: `!${VendorFeature.Ovel}`,
  address: 'user/api/Administrator/logs',
  fileName: 'AuditLog.csv',
  whenEmpty: 'No user activities in the past 7 days',
};
