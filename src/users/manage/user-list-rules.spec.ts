import type { UserRecord } from '../../core/records/users';
import { daysSince, sortByName } from './user-list-rules';

const users = ['anna Smith', 'Bob Abel', 'Anna adams', 'Anna'].map((name) => {
  const [firstName, lastName] = name.split(' ');
  return { id: name, firstName, lastName } as UserRecord;
});
const names = (list: readonly UserRecord[]) => list.map(({ id }) => id);

describe('the list of users', () => {
  afterEach(() => {
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('sorts by first and last name, whatever their letter case', () => {
    expect(names(sortByName(users, true))).toEqual(['Anna', 'Anna adams', 'anna Smith', 'Bob Abel']);
    expect(names(sortByName(users, false))).toEqual(['Bob Abel', 'anna Smith', 'Anna adams', 'Anna']);
  });

  it('counts the days since an invitation by the calendar', () => {
    // The clocks went back the day before.
    vi.setSystemTime('2026-10-26T12:00:00Z');
    vi.spyOn(Temporal.Now, 'timeZoneId').mockReturnValue('Europe/Berlin');
    const moments = ['2026-10-25T23:00:00Z', '2026-10-25T22:59:00Z', '2026-10-24T21:59:00Z', undefined];
    expect(moments.map((moment) => daysSince(moment))).toEqual([0, 1, 2, undefined]);
  });
});
