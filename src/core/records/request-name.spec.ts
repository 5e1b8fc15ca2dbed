import { jobName, requestName } from './request-name';
import type { ServiceRequest } from './service-requests';

function request(parts: object): ServiceRequest {
  return { customUniqueRequestId: '1003', procedures: [{ name: 'Infusion short' }], ...parts } as ServiceRequest;
}

const startDate = '2026-12-27T13:00:00.000Z';
const berlin = { timeZoneInfo: { id: 'Europe/Berlin' } };

describe('the name of a request', () => {
  beforeEach(() => vi.setSystemTime('2026-12-24T08:00:00Z'));
  afterEach(() => vi.useRealTimers());

  it.each<[string, object, string | null, string]>([
    ['has the time of the facility', { startDate, facilityLocation: berlin }, 'Europe/Berlin', 'Dec 27, 02:00 PM'],
    [
      'leaves out a zone with the same clock',
      { startDate, facilityLocation: berlin },
      'Europe/Paris',
      'Dec 27, 02:00 PM',
    ],
    [
      'tells a zone that is not the reader’s',
      { startDate, facilityLocation: berlin },
      'America/New_York',
      'Dec 27, 02:00 PM (Europe/Berlin)',
    ],
    [
      'tells the zone to readers who can be anywhere',
      { startDate, facilityLocation: berlin },
      null,
      'Dec 27, 02:00 PM (Europe/Berlin)',
    ],
    ['follows the reader where the facility has no zone', { startDate }, 'America/New_York', 'Dec 27, 08:00 AM'],
    [
      'has the year that the facility’s calendar shows, if it is another one',
      { startDate: '2026-12-31T23:30:00.000Z', facilityLocation: berlin },
      'Europe/Berlin',
      'Jan 1, 2027, 12:30 AM',
    ],
    [
      'has the end of a shift',
      { startDate, endDate: '2026-12-27T21:00:00', facilityLocation: berlin },
      null,
      'Dec 27, 02:00 PM to 10:00 PM (Europe/Berlin)',
    ],
    [
      'has the day of that end, if the facility’s calendar shows another one',
      { startDate, endDate: '2026-12-27T23:30:00.000Z', facilityLocation: berlin },
      'Europe/Berlin',
      'Dec 27, 02:00 PM to Dec 28, 12:30 AM',
    ],
    [
      'has a new year only once',
      { startDate: '2027-01-01T09:00:00.000Z', endDate: '2027-01-03T07:00:00.000Z', facilityLocation: berlin },
      'Europe/Berlin',
      'Jan 1, 2027, 10:00 AM to Jan 3, 08:00 AM',
    ],
  ])('%s', (_, parts, readersZone, time) => {
    expect(requestName(request(parts), readersZone)).toBe(`1003 · Infusion short · ${time}`);
  });

  it('has 24 hours for specialists', () => {
    const shift = request({ startDate, endDate: '2026-12-27T23:30:00.000Z', facilityLocation: berlin });
    expect(jobName(shift)).toContain('· Dec 27, 14:00 to Dec 28, 00:30');
  });

  it('counts further procedures, and leaves out what is missing', () => {
    const procedures = [{ name: 'Infusion short' }, { name: 'MRI Head' }, { name: 'X-Ray Hand' }];
    expect(requestName(request({ procedures }))).toBe('1003 · Infusion short +2 more');
    expect(requestName(request({ procedures: undefined, startDate: '' }))).toBe('1003');
  });
});
