import { auditReport } from './audit-report';
import { preorderReport } from './preorder-report';
import type { ReportFile, ReportKind } from './report';
import { serviceRequestReport } from './service-request-report';
import { userReport } from './user-report';

/** The reports, in the order in which they are offered. Organizations with pre-orders have that report alone. */
export const allReports: readonly (ReportFile | ReportKind)[] = [
  userReport,
  auditReport,
  serviceRequestReport,
  preorderReport,
];

/** The report that an address shows; of several the last one counts. */
export function reportAt(address: string): ReportFile | ReportKind | undefined {
  return allReports.findLast(({ path }) => address.includes(path));
}
