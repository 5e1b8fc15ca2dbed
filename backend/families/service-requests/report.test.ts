import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ServiceRequestReportRow } from '../../../src/core/records/service-requests.ts';
import { testRequests } from './testing.ts';

test('the report tells of requests on the clocks of their facilities', async () => {
  const { ask, callAs, request } = testRequests();
  const path = 'ServiceRequest/report?pageLimit=25&status=completed&searchReq=1018&downloadReport=false';
  const { data } = await ask<ServiceRequestReportRow[]>('Ada Quinn', 'GET', path);
  assert.equal(data.length, 1);
  const [row] = data;
  const stored = await request(1018);
  assert.deepEqual(
    [row!.scheduledStartTime, row!.acceptedBy, row!.estimatedMileage, row!.timeTillAccept, row!.ordererName],
    ['10:00', 'Hana Berg', '12.75', '02:00', 'Rita Song'],
  );
  assert.equal(row!.facilityTimeZone, `"${stored.facilityLocation!.timeZoneInfo.displayName}"`);
  assert.deepEqual(
    { completionStatus: row!.completionStatus, autoAssign: row!.autoAssign, weeksAgo: row!.weeksAgo },
    { completionStatus: true, autoAssign: true, weeksAgo: '0' },
  );

  const file = await callAs(
    'Ada Quinn',
    'GET',
    '/servicemanagement/api/ServiceRequest/report?status=cancelled&sort=creationdate:desc&downloadReport=true',
  );
  const lines = String(file.body).trimEnd().split('\r\n');
  assert.match(lines[0]!, /^\uFEFF?"Appointment ID","Service ID",.*,"Custom Field","Orderer Name"$/);
  assert.equal(lines.length, 1 + 7);
  assert.ok(lines.some((line) => line.includes('"Others: The patient was moved to another clinic"')));
  assert.equal((await ask('Rita Song', 'GET', path)).status, 403);
});

test('dates bound the start of the appointment', async () => {
  const { ask, request } = testRequests();
  const { startDate } = await request(1019);
  const minute = (minutes: number) => new Date(Date.parse(startDate!) + minutes * 60_000).toISOString();
  const list = async (from: string, to: string) => {
    const query = `minDate=${from}&maxDate=${to}&searchReq=1019`;
    return (await ask<ServiceRequestReportRow[]>('Ada Quinn', 'GET', `ServiceRequest/report?${query}`)).data.length;
  };
  assert.deepEqual(
    { around: await list(minute(-1), minute(1)), after: await list(minute(1), minute(60)) },
    { around: 1, after: 0 },
  );
});
