import type { WireStatus } from '../../src/core/records/service-request-status.ts';
import type { RejectionDetail } from '../../src/core/records/service-requests.ts';
import type { StoredRequest } from '../families/service-requests/requests.ts';
import type { Store } from '../store.ts';
import { moment } from './dates.ts';
import { addressOf } from './people.ts';
import { places } from './places.ts';
import { below } from './procedures.ts';
import { hour, type Plan, putRequests } from './request-builder.ts';

function rejection(request: StoredRequest, reasonType: string, reason?: string): Partial<StoredRequest> {
  const entry = request.statusChangeHistory.find(({ statusName }) => statusName === 'Rejected');
  const detail: RejectionDetail = {
    rejectedOn: entry!.statusChangeTimestamp,
    healthSpecialistFirstName: 'Hugo',
    healthSpecialistLastName: 'Marsh',
    reasonType,
    ...(reason ? { reason } : {}),
  };
  return { rejectionDetails: [detail], rejectedBy: [addressOf('Hugo Marsh')] };
}

/** The mileage and the expected arrival of a trip. */
function trip(request: StoredRequest, distanceInMiles: number): Partial<StoredRequest> {
  const arrival = request.statusChangeHistory.find(({ statusName }) => statusName === 'Arrived');
  const estimatedTimeOfArrival = arrival?.statusChangeTimestamp ?? request.startDate!;
  return { facilityLocation: { ...request.facilityLocation!, distanceInMiles, estimatedTimeOfArrival } };
}

/** Requests 1001 to 1024. Each shows a special case. */
function special(today: string, now: number): Plan[] {
  const at = (days: number, time?: string, zone?: string) => Date.parse(moment(today, days, time, zone));
  const nextMonday = (8 - new Date(today).getUTCDay()) % 7 || 7;
  const quarter = Math.ceil(now / (hour / 4)) * (hour / 4);
  const withHana: Plan = { specialist: 'Hana Berg', procedures: ['CT Chest'] };
  return [
    { created: now - hour, start: at(2) },
    { form: 'Urgent imaging', created: now - hour, start: at(2, '11:00') },
    { form: 'Flexible care', start: at(3, '14:00') },
    { created: now - 72 * hour, start: at(-1) },
    { procedures: ['CT Head'], start: at(3) },
    {
      specialist: 'Hugo Marsh',
      way: ['Requested', 'Assigned', 'Rejected', 'Requested'],
      start: at(4, '10:00'),
      special: (request) => ({ ...rejection(request, 'HeavyTraffic'), isPriority: true }),
    },
    { procedures: ['CT Abdomen'] },
    {
      createdBy: 'Ada Quinn',
      start: at(5, '08:00'),
      procedures: below('Imaging', 'Nursing')
        .slice(0, 25)
        .map(({ name }) => name),
    },
    { start: at(5), special: () => ({ serviceRequestDurationType: null }) },
    { start: at(6), special: () => ({ formData: 'no longer readable' }) },
    { start: at(6, '12:00'), special: () => ({ orderFormDetails: null }) },
    { status: 'Assigned', specialist: 'Jonas Frey', procedures: ['CT Head'], start: at(4) },
    { status: 'Assigned', specialist: 'Iris Wolf', procedures: ['CT Spine'], start: at(3) },
    { ...withHana, status: 'Assigned', place: 'Ganga Diagnostics', start: quarter + 3 * hour },
    { ...withHana, status: 'OnTheWay', start: quarter + hour / 2, special: (request) => trip(request, 6.4) },
    { ...withHana, status: 'Arrived', start: quarter, special: (request) => trip(request, 4.1) },
    { ...withHana, status: 'Started', start: quarter - hour / 2, special: (request) => trip(request, 2.9) },
    {
      ...withHana,
      status: 'Completed',
      created: now - 96 * hour,
      start: at(-1, '10:00'),
      special: (request) => trip(request, 12.75),
    },
    { status: 'Assigned', specialist: 'Hana Berg', form: 'Flexible care', start: at(1, '22:00'), shiftHours: 8 },
    {
      status: 'Assigned',
      specialist: 'Hana Berg',
      form: 'Flexible care',
      start: at(nextMonday, '23:00'),
      shiftHours: 46,
    },
    {
      status: 'Rejected',
      specialist: 'Hugo Marsh',
      start: at(2, '15:00'),
      special: (request) => rejection(request, 'Others', 'The device needs a second person'),
    },
    {
      status: 'Cancelled',
      start: at(2, '16:00'),
      special: () => ({
        cancellationDetails: { reasonType: 'Others', reason: 'The patient was moved to another clinic' },
      }),
    },
    {
      status: 'Cancelled',
      createdBy: 'Ada Quinn',
      specialist: 'Hugo Marsh',
      way: ['Requested', 'Assigned', 'OnTheWay', 'Cancelled'],
      start: at(0, '07:00'),
      created: now - 48 * hour,
      special: () => ({ cancellationDetails: { reasonType: 'ServiceNoLongerNeeded' } }),
    },
    {
      status: 'Completed',
      specialist: 'Iris Wolf',
      created: now - 240 * hour,
      start: at(-5),
      // By then the first escalation level was reached.
      acceptedAfterHours: 26,
      special: (request) => trip(request, 21.3),
    },
  ];
}

/** Open requests over the next 60 days, every seventh of them offered to specialists. */
function upcoming(today: string): Plan[] {
  const manual = [
    'Cardiology ward',
    'Prefilled clinic',
    'Neurology ward',
    'Old intake',
    'Surgery ward',
    'Nursing shift',
  ];
  return Array.from({ length: 70 }, (_, i): Plan => {
    const time = `${String(8 + (i % 9)).padStart(2, '0')}:30`;
    const form = i % 7 === 0 ? 'Imaging on call' : manual[i % manual.length]!;
    return {
      form,
      start: (zone) => Date.parse(moment(today, 1 + Math.floor((i * 60) / 70), time, zone)),
      ...(form === 'Nursing shift' ? { shiftHours: 8 } : {}),
    };
  });
}

/** The last 60 days, for the report. */
function past(today: string): Plan[] {
  const statuses: WireStatus[] = [
    'Completed',
    'Cancelled',
    'Completed',
    'Rejected',
    'Completed',
    'Assigned',
    'Started',
  ];
  const requesters = ['Rita Song', 'Otto Klein', 'Emma Frost', 'Zoe Hart', "Nora O'Neil"];
  const specialists = ['Hugo Marsh', 'Iris Wolf', 'Alma Young', 'Ben Young'];
  return Array.from({ length: 40 }, (_, i): Plan => {
    const time = `${String(7 + (i % 10)).padStart(2, '0')}:15`;
    const status = [...statuses, 'OnTheWay', 'Arrived'][i % 9] as WireStatus;
    const isDone = status === 'Completed';
    return {
      status,
      requester: requesters[i % requesters.length]!,
      specialist: specialists[i % specialists.length]!,
      form: i % 3 ? 'All procedures' : 'Imaging on call',
      place: places[i % places.length]!.name,
      start: (zone) => Date.parse(moment(today, -2 - Math.floor((i * 58) / 40), time, zone)),
      hoursAhead: 20 + (i % 5) * 30,
      special: (request) => ({
        ...(isDone ? trip(request, 3 + i * 1.35) : {}),
        ...(status === 'Rejected' ? rejection(request, 'VehicleBreakdown') : {}),
        ...(status === 'Cancelled' ? { cancellationDetails: { reasonType: 'CancelledUponRequest' } } : {}),
      }),
    };
  });
}

export function seedServiceRequests(store: Store, today: string): void {
  // The present time of day, on the day that counts as today.
  const now = Date.parse(today) + (Date.now() % (24 * hour));
  putRequests(store, 1001, [...special(today, now), ...upcoming(today), ...past(today)], now);
}
