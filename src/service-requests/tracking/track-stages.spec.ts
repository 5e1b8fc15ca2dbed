import type { ServiceRequest } from '../../core/records/service-requests';
import { getCancellationReason, trackStages } from './track-stages';

/** Each change comes one hour after the one before, from 0 o'clock. */
function request(status: string, ...history: string[]): ServiceRequest {
  const entries = history.map((statusName, hour) => ({
    statusName,
    statusChangeTimestamp: `${hour}`,
    updatedBy: 'ann',
  }));
  const facilityLocation = { estimatedTimeOfArrival: 'eta' };
  return {
    status,
    statusChangeHistory: entries,
    facilityLocation,
    creationTime: 'created',
  } as unknown as ServiceRequest;
}

/** The stages with the hour at which they were reached; in brackets those that are open. */
function told(record: ServiceRequest): string {
  return trackStages(record)
    .map(({ name, isCompleted, time }) => (isCompleted ? `${name} ${time}` : `(${[name, time].join(' ').trim()})`))
    .join(', ');
}

const ahead = '(On the way), (Arrived), (Started), (Completed)';

it.each([
  ['Requested', ['Requested'], `Requested 0, (Accepted), ${ahead}`],
  [
    'OnTheWay',
    ['Requested', 'Assigned', 'On the way'],
    'Requested 0, Accepted 1, On the way 2, (Arrived), (Started), (Completed)',
  ],
  ['Rejected', ['Requested', 'Assigned', 'Rejected'], `Requested 0, Rejected 2, ${ahead}`],
  ['Requested', ['Requested', 'Assigned', 'Rejected', 'Requested'], `Requested 0, Rejected 2, ${ahead}`],
  ['Assigned', ['Requested', 'Assigned', 'Rejected', 'Requested', 'Assigned'], `Requested 0, Accepted 4, ${ahead}`],
  ['Requested', ['Requested', 'Assigned', 'OnTheWay', 'Requested'], `Requested 0, (Accepted), ${ahead}`],
  [
    'Cancelled',
    ['Requested', 'Assigned', 'OnTheWay', 'Cancelled'],
    'Requested 0, Accepted 1, On the way 2, Cancelled 3',
  ],
  ['Cancelled', ['Requested', 'Cancelled'], 'Requested 0, Cancelled 1'],
  ['Cancelled', ['Requested', 'Assigned', 'OnTheWay', 'Requested', 'Cancelled'], 'Requested 0, Cancelled 4'],
  ['Cancelled', ['Requested', 'Assigned', 'OnTheWay', 'Assigned', 'Cancelled'], 'Requested 0, Accepted 3, Cancelled 4'],
  [
    'Cancelled',
    ['Requested', 'Assigned', 'Arrived', 'Cancelled'],
    'Requested 0, Accepted 1, (On the way), Cancelled 3',
  ],
  [
    'Assigned',
    ['Requested', 'Assigned', 'OnTheWay', 'Assigned'],
    'Requested 0, Accepted 3, (On the way), (Arrived), (Started), (Completed)',
  ],
  [
    'Completed',
    ['Requested', 'Assigned', 'OnTheWay', 'Arrived', 'Started', 'Completed'],
    'Requested 0, Accepted 1, On the way 2, Arrived 3, Started 4, Completed 5',
  ],
  ['Requested', [], `Requested created, (Accepted), ${ahead}`],
])('a request that is %s after %o', (status, history, expected) => {
  const record = request(status, ...history);
  const before = JSON.stringify(record);
  expect(told(record)).toBe(expected);
  expect(JSON.stringify(record)).toBe(before);
});

it('says who cancelled, and expects nobody from a trip that was taken back', () => {
  const [, cancelled] = trackStages(request('Cancelled', 'Requested', 'Cancelled'));
  expect(cancelled?.updatedBy).toBe('ann');
  const back = trackStages(request('Assigned', 'Requested', 'Assigned', 'OnTheWay', 'Assigned'));
  expect(back[2]).toEqual({ name: 'On the way', status: 'ontheway', isCompleted: false });
});

it('tells no arrival that was announced for later than the cancellation', () => {
  const course = (arrival: string) => {
    const record = request('Cancelled', 'Requested', 'Assigned', 'OnTheWay', 'Arrived', 'Cancelled');
    record.statusChangeHistory[3]!.statusChangeTimestamp = arrival;
    record.statusChangeHistory[4]!.statusChangeTimestamp = '2027-01-13T15:58:00.000Z';
    return trackStages(record).map(({ name }) => name);
  };
  expect(course('2027-01-13T16:16:00')).toEqual(['Requested', 'Accepted', 'On the way', 'Cancelled']);
  expect(course('2027-01-13T15:57:00')).toEqual(['Requested', 'Accepted', 'On the way', 'Arrived', 'Cancelled']);
});

it.each([
  [{ reasonType: 'CancelledUponRequest' }, 'Reason:Cancelled upon Request.'],
  [{ reasonType: 'ServiceNoLongerNeeded', reason: 'Moved' }, 'Reason:Service no longer needed.Moved.'],
  [{ reasonType: 'Others', reason: 'Moved' }, 'Reason:Moved.'],
  [{ reasonType: 'Others' }, 'Reason:'],
  [{ reasonType: 'Unheard', reason: 'Moved' }, 'Reason:Moved.'],
])('the reason of %o', (details, text) => {
  expect(getCancellationReason(details as Parameters<typeof getCancellationReason>[0])).toBe(text);
});
