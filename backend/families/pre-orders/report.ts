import type { PreorderReportRow } from '../../../src/core/records/pre-orders.ts';
import { preorderReportColumns as columns, reportFile, type ReportPage } from '../../../src/core/records/reports.ts';
import { readDate, readTime, write } from '../../../src/core/time/texts.ts';
import { csv } from '../../csv.ts';
import type { Call } from '../../endpoint.ts';
import { numberIn, pageOf, sorted, zoneIn } from '../../lists.ts';
import { ordersOf, restricted } from './lists.ts';
import { customerOf, type StoredPreorder } from './pre-orders.ts';

/** "2026-03-05T09:30:00": a time without a zone. */
function appointmentOf({ appointmentDate, startTime }: StoredPreorder): string {
  const day = readDate(appointmentDate);
  if (!day) return '';
  const time = readTime(startTime);
  return `${write(day, 'YYYY-MM-DD')}T${time ? write(time, 'HH:mm:ss') : '00:00:00'}`;
}

function rowOf(preorder: StoredPreorder): PreorderReportRow {
  const { status, preOrderForm, ovelUserDetail } = preorder;
  const { storeNumber, city } = ovelUserDetail.stationLocation ?? {};
  const texts = preOrderForm.customerCommunicationSection;
  const reached = (name: string) =>
    status.statusChangeHistory.findLast(({ statusName }) => statusName === name)?.statusChangeTimestamp ?? '';
  return {
    id: preorder.id,
    dateCreated: preorder.createdDate,
    scheduledDate: appointmentOf(preorder),
    appointmentDate: appointmentOf(preorder),
    startTime: preorder.startTime ?? '',
    confirmationDate: reached('confirmed'),
    cancellationDate: reached('canceled'),
    programName: preOrderForm.programName ?? '',
    customerEmailId: preorder.emailId,
    customerId: preorder.clientId ?? '',
    customerName: customerOf(preorder),
    customerPhoneNumber: ovelUserDetail.phoneNumber ?? '',
    lastUpdatedBy: preorder.lastUpdate.by,
    lastUpdatedDate: preorder.lastUpdate.at,
    orderingFacility: preOrderForm.facilityLocation?.address ?? '',
    programDescription: preOrderForm.programDescription ?? '',
    programId: preOrderForm.id,
    requestedAt: [storeNumber, city].filter(Boolean).join(', '),
    status: status.currentStatus,
    disclaimerMessage: texts?.disclaimerMessage ?? '',
    smsMessage: texts?.sms ?? '',
    successMessage: texts?.successMessage ?? '',
  };
}

export function report(call: Call): Response | ReportPage<PreorderReportRow> {
  const preorders = restricted(call);
  const by = ordersOf(call);
  if (call.query.get('downloadreport') === 'true') {
    return csv('PreorderReport', reportFile(columns, sorted(preorders, by).map(rowOf), zoneIn(call)));
  }
  const page = pageOf(call, preorders, { by, size: numberIn(call, 'pageLimit') || 25 });
  return { ...page, data: page.data.map(rowOf), total: preorders.length };
}
