import type { QuoralCaseTask } from '../core/records/remote-bookings';
import { appointmentsOf } from './case-tasks';

const task = (state: string, scheduled_start: string, more: Partial<QuoralCaseTask> = {}): QuoralCaseTask => ({
  sys_id: 'task',
  state,
  scheduled_start,
  estimated_end: scheduled_start.replace(' 22:', ' 23:'),
  actual_work_start: '',
  actual_work_end: '',
  sys_created_on: '2026-03-01 08:00:00',
  ...more,
});

describe('appointments of a remote booking', () => {
  const now = Temporal.ZonedDateTime.from('2026-03-05T23:30[Europe/Berlin]');

  it.each([
    ['1', '2026-03-05 22:45:00', 'Thursday, March 5, 2026, 23:45 - 00:45', 'Open', true, true],
    ['1', '2026-03-05 22:15:00', 'Thursday, March 5, 2026, 23:15 - 00:15', 'Open', false, true],
    // Clocks are set forward on the 29th. Days count by the calendar: 27, and 28 with the first minute of the next one.
    ['16', '2026-04-01 21:59:00', 'Wednesday, April 1, 2026, 23:59 - 23:59', 'Assigned', true, true],
    ['16', '2026-04-01 22:00:00', 'Thursday, April 2, 2026, 00:00 - 01:00', 'Assigned', true, false],
    ['3', '2026-05-01 22:00:00', 'Saturday, May 2, 2026, 00:00 - 01:00', 'Closed', false, false],
    ['7', '2026-05-01 22:00:00', 'Saturday, May 2, 2026, 00:00 - 01:00', 'Cancelled', false, false],
    ['4', '2026-05-01 22:00:00', 'Saturday, May 2, 2026, 00:00 - 01:00', '', true, false],
  ])('in state %s at %s', (state, start, slot, name, canCancel, isCharged) => {
    expect(appointmentsOf([task(state, start)], now)).toEqual([
      { id: 'task', slot, state: name, canCancel, isCharged },
    ]);
  });

  it('stand in the order in which they take place', () => {
    const late = task('16', '2026-03-07 08:00:00', { actual_work_start: '2026-03-09 08:00:00' });
    const early = task('1', '2026-03-08 08:00:00', { sys_id: 'early' });
    const shown = appointmentsOf([late, early], now);
    expect(shown.map(({ id }) => id)).toEqual(['early', 'task']);
    expect(shown[1]!.slot).toBe('Monday, March 9, 2026, 09:00 - 09:00');
  });
});
