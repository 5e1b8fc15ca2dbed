import type { PreorderReportRow } from '../core/records/pre-orders';
import { OvelPreorderConstants } from '../core/records/preorder-constants';
import { preorderReportColumns, type ReportColumn } from '../core/records/reports';
import { VendorFeature } from '../core/records/users';
import type { ReportCell, ReportKind } from './report';
import { momentCell } from './report-cells';

const moments: readonly string[] = [
  'dateCreated',
  'scheduledDate',
  'appointmentDate',
  'confirmationDate',
  'cancellationDate',
  'lastUpdatedDate',
];

function cellOf(row: PreorderReportRow, { key }: ReportColumn): ReportCell {
  const text = row[key as keyof PreorderReportRow] ?? '';
  if (moments.includes(key)) return momentCell(text);
  return key === 'startTime' && text ? { text: '', second: `${text} hrs` } : { text };
}

/** The pre-orders of the organization. */
export const preorderReport: ReportKind<PreorderReportRow> = {
  type: 'Preorders',
  value: 'Preorders',
  path: 'preorder',
  feature: VendorFeature.Ovel,
  address: 'ovel/api/OvelPreorderRequest/report',
  fileName: OvelPreorderConstants.FileNames.PREORDER_REPORT_NAME,
  dateLabel: 'Scheduled Date',
  searchLabel: 'Search Name or Email ID',
  columns: preorderReportColumns,
  id: ({ id }) => id,
  cell: cellOf,
  query: ({ search }) => ({ searchReq: search }),
  person: ({ customerEmailId, customerName }) => ({ id: customerEmailId, name: customerName }),
  sortKeys: { 'Date Created': 'creationdate', 'Scheduled Date': 'appointmentdate', 'Program Name': 'programname' },
  summary: ['customerName', 'customerEmailId', 'appointmentDate', 'status'],
  columnWidth: '12.5rem',
};
