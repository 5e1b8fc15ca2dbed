import { readArrival } from './change-arrival-time';

describe('the time of an arrival', () => {
  afterEach(() => void vi.useRealTimers());

  it.each<[string, string, string | null, string?]>([
    ['14:05:00', '02:15:PM', null],
    ['14:05:00', '::AM', 'Please enter the arrival time'],
    ['14:05:00', '02:05:PM', 'Arrival time has to be greater than current time'],
    ['14:05:30', '02:06:PM', 'Arrival time is invalid'],
    ['14:05:00', '02:06:PM', 'Arrival time is invalid'],
    ['14:04:59', '02:06:PM', null],
    // Ten minutes later is a new day.
    ['23:55:00', '12:05:AM', null],
    ['23:55:00', '11:50:PM', 'Arrival time has to be greater than current time'],
    ['14:05:00', '01:00:AM', 'Arrival time has to be greater than current time'],
    // The wrong half of the day, unless the appointment is that late.
    ['12:00:00', '11:12:PM', 'Arrival time is invalid'],
    ['12:00:00', '11:12:PM', 'Arrival time is invalid', '12:30'],
    ['09:59:00', '08:59:PM', null, '20:00'],
    ['09:59:00', '09:00:PM', 'Arrival time is invalid', '20:00'],
    // An appointment of this morning.
    ['12:00:00', '05:50:PM', null, '08:00'],
  ])('at %s for %s', (now, time, fault, start) => {
    vi.useFakeTimers({ now: new Date(`2026-03-05T${now}`) });
    expect(readArrival(time, start && new Date(`2026-03-05T${start}`).toISOString()).fault).toBe(fault);
  });

  it.each([
    ['00:10', '02:20:AM', '00:20'],
    ['00:50', '02:05:AM', '01:05'],
    ['01:10', '02:20:AM', '01:20'],
  ])('can lie in either of two equal hours: at %s UTC for %s', (now, time, moment) => {
    vi.useFakeTimers({ now: new Date(`2026-10-25T${now}Z`) });
    vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue('Europe/Berlin');
    expect(readArrival(time)).toMatchObject({ moment: Temporal.Instant.from(`2026-10-25T${moment}Z`), fault: null });
  });
});
