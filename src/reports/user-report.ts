import { type ReportColumn, userReportColumns, type UserReportRow } from '../core/records/reports';
import { LocationType, type UserRecord, UserRole, VendorFeature } from '../core/records/users';
import { readInstant, write } from '../core/time/texts';
import type { ReportCell, ReportKind } from './report';
import { cutText } from './report-cells';

/** "3/7/24 2:05 PM" on the clocks of this device. "Never" stays empty. */
function shortDateTime(text: string | null | undefined, zone = Temporal.Now.timeZoneId()): string {
  const moment = text?.startsWith('0001-') ? null : readInstant(text)?.toZonedDateTimeISO(zone);
  return moment ? `${write(moment, 'M/D')}/${String(moment.year).slice(-2)} ${write(moment, 'h:mm A')}` : '';
}

/** The day of such a text, as tables show it: "Mar 7, 2024". */
export function mediumDay(text: string | null | undefined): string {
  const [, month, day, year] = /^(\d+)\/(\d+)\/(\d\d) /.exec(text ?? '') ?? [];
  if (!month) return '';
  return write(new Temporal.PlainDate(2000 + Number(year), Number(month), Number(day)), 'MMM d, yyyy');
}

/** When the position that counts for a user was last updated. */
function getHSUserLastUpdatedTime({ role, location, locationType, preferredLocation }: UserRecord): string | undefined {
  if (!location) return undefined;
  const isPreferred = role === UserRole.HealthSpecialist && locationType === LocationType.PreferredLocation;
  return (isPreferred ? preferredLocation : location)?.lastTimeUpdatedLocation;
}

export function userReportRow(user: UserRecord, zone?: string): UserReportRow {
  const updated = getHSUserLastUpdatedTime(user);
  return {
    organization: user.vendorName,
    userId: user.id,
    email: user.id,
    type: user.role,
    invitedDate: shortDateTime(user.invitedDate, zone),
    enrolledDate: shortDateTime(user.enrolledDate, zone),
    updated: shortDateTime(user.lastUpdated, zone),
    lastLogin: shortDateTime(user.lastLogin, zone),
    lastGPSUpdate: updated && shortDateTime(updated, zone),
    tagName: (user.tags ?? []).map(({ name }) => name).join(', '),
    procedure: (user.procedures ?? []).map(({ procedureName }) => procedureName).join(', '),
    person: `${user.firstName ?? ''} ${user.lastName ?? ''}`,
  };
}

const days: readonly string[] = ['invitedDate', 'enrolledDate', 'updated', 'lastLogin', 'lastGPSUpdate'];

function cellOf(row: UserReportRow, { key }: ReportColumn): ReportCell {
  const text = row[key as keyof UserReportRow] ?? '';
  if (days.includes(key)) return { text: mediumDay(text) };
  return key === 'tagName' || key === 'procedure' ? cutText(text, 12) : { text };
}

/** The users of the organization, with what they have done last. */
export const userReport: ReportKind<UserReportRow> = {
  type: 'User Report',
  value: 'UserReport',
  path: 'userreports',
  feature: `!${VendorFeature.Ovel}`,
  address: 'user/api/UserDetails',
  fileName: 'UserReport.csv',
  dateLabel: 'Invited Date',
  searchLabel: 'Search Name or Email ID',
  columns: userReportColumns,
  id: ({ email }) => email,
  rowOf: (user: UserRecord) => userReportRow(user),
  cell: cellOf,
  query: ({ search }) => ({ searchUser: search }),
  sortKeys: { 'Invited Date': 'inviteddate', 'Enrolled Date': 'enrolleddate', Type: 'role' },
  summary: ['person', 'userId', 'type'],
  widths: {
    organization: 16,
    userId: 20,
    person: 12,
    type: 14,
    invitedDate: 15,
    enrolledDate: 16,
    updated: 12,
    lastLogin: 12,
    lastGPSUpdate: 14,
    tagName: 12,
    procedure: 12,
  },
};
