import type { ReportColumn } from '../../core/records/reports';

/** Columns of the reports, in the order in which they show and are exported. */
export const userReportColumns: readonly ReportColumn[] = [
  { name: 'Organization', key: 'organization', colName: 'VendorName' },
  { name: 'User Id', key: 'userId', colName: 'id' },
  { name: 'Person', key: 'person', colName: 'Name' },
  { name: 'Type', key: 'type', colName: 'Role', isSortable: true },
  { name: 'Invited Date', key: 'invitedDate', colName: 'InvitedDate', isSortable: true },
  { name: 'Enrolled Date', key: 'enrolledDate', colName: 'EnrolledDate', isSortable: true },
  { name: 'Updated', key: 'updated', colName: 'LastUpdated' },
  { name: 'Last Login', key: 'lastLogin', colName: 'LastLogin' },
  { name: 'Last GPS Update', key: 'lastGPSUpdate', colName: 'Last GPS Updated' },
  { name: 'Tag Name', key: 'tagName', colName: 'Tags' },
  { name: 'Procedures', key: 'procedure', colName: 'Procedures' },
];

const preorderColumn = (name: string, key: string, more: Partial<ReportColumn> = {}): ReportColumn => ({
  name,
  key,
  colName: key,
  toBeDisplayed: true,
  tableSlot: 'scrollable',
  ...more,
});

export const preorderReportColumns: readonly ReportColumn[] = [
  preorderColumn('ID', 'id', { toBeDisplayed: false }),
  preorderColumn('Date Created', 'dateCreated', { isSortable: true }),
  preorderColumn('Scheduled Date', 'scheduledDate', { isSortable: true }),
  preorderColumn('Appointment Date', 'appointmentDate', { isSortable: true }),
  preorderColumn('Start Time', 'startTime', { isSortable: true }),
  preorderColumn('Confirmation Date', 'confirmationDate', { isSortable: true }),
  preorderColumn('Cancellation Date', 'cancellationDate', { isSortable: true }),
  preorderColumn('Program Name', 'programName', { isSortable: true }),
  preorderColumn('Customer Email', 'customerEmailId', { tableSlot: 'frozen-right' }),
  preorderColumn('Customer ID', 'customerId', { toBeDisplayed: false }),
  preorderColumn('Customer Name', 'customerName'),
  preorderColumn('Phone Number', 'customerPhoneNumber'),
  preorderColumn('Last Updated By', 'lastUpdatedBy'),
  preorderColumn('Last Updated Date', 'lastUpdatedDate'),
  preorderColumn('Facility', 'orderingFacility'),
  preorderColumn('Program Description', 'programDescription'),
  preorderColumn('Program ID', 'programId'),
  preorderColumn('Requested At', 'requestedAt'),
  preorderColumn('Status', 'status'),
  preorderColumn('Disclaimer Message', 'disclaimerMessage', { toBeDisplayed: false }),
  preorderColumn('SMS Message', 'smsMessage', { toBeDisplayed: false }),
  preorderColumn('Success Message', 'successMessage', { toBeDisplayed: false }),
];
