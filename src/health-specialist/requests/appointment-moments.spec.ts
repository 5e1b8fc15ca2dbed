import type { ServiceRequest } from '../../core/records/service-requests';
import { shownMoments } from './appointment-moments';

it.each([
  ['America/Chicago', ['08:00 there', '19:30']],
  ['Central Standard Time', ['19:30']],
  [undefined, ['19:30']],
])('shows the clock of a facility only if its zone is known: %s', (id, clocks) => {
  const request = { facilityLocation: { timeZoneInfo: { id } } } as ServiceRequest;
  const moments = shownMoments(request, '2027-01-13T14:00:00', 'Asia/Calcutta');
  expect(moments.map(({ time, isFacility }) => time + (isFacility ? ' there' : ''))).toEqual(clocks);
});

it('shows how long a shift lasts, on both clocks', () => {
  const request = { facilityLocation: { timeZoneInfo: { id: 'America/Chicago' } } } as ServiceRequest;
  const moments = shownMoments(request, '2027-01-13T14:00:00', 'Asia/Calcutta', '2027-01-13T22:30:00');
  expect(moments.map(({ time, end }) => [time, end])).toEqual([
    ['08:00', '16:30'],
    ['19:30', 'Thu, Jan 14, 04:00'],
  ]);
});
