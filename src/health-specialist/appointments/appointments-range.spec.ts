import type { ServiceRequest } from '../../core/records/service-requests';
import { requestsWithin } from './appointments-range';

const request = (id: string, startDate?: string, endDate?: string) => ({ id, startDate, endDate }) as ServiceRequest;
const requests: ServiceRequest[] = [
  request('no date'),
  request('late', '2026-10-24T23:30:00Z'),
  request('until midnight', '2026-10-26T20:00:00Z', '2026-10-26T23:00:00Z'),
  request('Monday to Wednesday', '2026-10-26T09:00:00Z', '2026-10-28T10:00:00Z'),
  request('longer than the week', '2026-10-23T09:00:00Z', '2026-11-02T10:00:00'),
  request('Saturday night', '2026-10-31T22:30:00Z', '2026-11-01T04:00:00Z'),
  { ...request('under way', '2026-10-26T09:00:00Z'), status: 'Arrived' },
  { ...request('on the way, for after midnight', '2026-11-01T02:00:00Z'), status: 'OnTheWay' },
];

/** In the week that is chosen the clocks go back. */
it.each([
  ['a day', '2026-10-27', '', ['Monday to Wednesday', 'longer than the week', 'under way']],
  ['the day that a moment has here', '2026-10-25', '', ['late', 'longer than the week']],
  [
    'a week',
    '2026-10-25',
    '2026-10-31',
    [
      'no date',
      'late',
      'until midnight',
      'Monday to Wednesday',
      'Saturday night',
      'under way',
      'on the way, for after midnight',
    ],
  ],
  [
    'today',
    '2026-10-31',
    '',
    ['no date', 'longer than the week', 'Saturday night', 'under way', 'on the way, for after midnight'],
  ],
  ['a month', '2026-10-01', '2026-10-31', requests.map(({ id }) => id)],
])('lists the requests of %s', (_, first, last, expected) => {
  const zone = vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue('Europe/Berlin');
  const midnight = (day: string) =>
    new Date(Temporal.PlainDate.from(day).toZonedDateTime('Europe/Berlin').epochMilliseconds);
  const range = { startDate: midnight(first), ...(last && { endDate: midnight(last) }) };
  expect(requestsWithin(range, requests, Temporal.PlainDate.from('2026-10-31')).map(({ id }) => id)).toEqual(expected);
  zone.mockRestore();
});
