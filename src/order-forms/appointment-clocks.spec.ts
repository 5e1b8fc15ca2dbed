import { clockNotes } from './appointment-clocks';

const start = (startDate: string, startTime: string) => ({ startDate, startTime });

it.each([
  ['the same clocks', start('12/27/2026', '02:00:00:PM'), 'Europe/Vienna', ['Sun, Dec 27, 2026']],
  ['an unfinished entry', start('12/27/2026', ''), 'America/New_York', ['Sun, Dec 27, 2026']],
  ['no entry', start('', '02:00:00:PM'), 'America/New_York', []],
  [
    'other clocks at the facility',
    start('12/27/2026', '02:00:00:PM'),
    'America/New_York',
    ['Sun, Dec 27, 2026', 'At the facility: 08:00 AM'],
  ],
  [
    'another day at the facility',
    start('12/27/2026', '02:00:00:AM'),
    'America/New_York',
    ['Sun, Dec 27, 2026', 'At the facility: Sat, Dec 26, 2026, 08:00 PM'],
  ],
  [
    'a time that clocks leave out',
    start('03/28/2027', '02:30:00:AM'),
    'Europe/Berlin',
    ['Sun, Mar 28, 2027', 'Clocks change that night: 02:30 AM does not exist and becomes 03:30 AM.'],
  ],
])('an appointment entered in Berlin tells about %s', (_name, entry, zone, notes) => {
  expect(clockNotes(entry, false, zone, 'Europe/Berlin')).toEqual(notes);
});

it('a shift tells its days until its length does', () => {
  const days = { shiftBasedStartDate: '04/01/2027', shiftBasedEndDate: '04/04/2027' };
  const times = { shiftBasedStartTime: '08:00:AM', shiftBasedEndTime: '09:00:AM' };
  const told = ['Thu, Apr 1, 2027 to Sun, Apr 4, 2027'];
  expect(clockNotes(days, true, 'Europe/Berlin', 'Europe/Berlin')).toEqual(told);
  // Too long: the field of the length shows its fault.
  expect(clockNotes({ ...days, ...times }, true, 'Europe/Berlin', 'Europe/Berlin')).toEqual(told);
});

it('a shift tells both its ends at the facility', () => {
  const shift = {
    shiftBasedStartDate: '12/27/2026',
    shiftBasedStartTime: '08:00:PM',
    shiftBasedEndDate: '12/28/2026',
    shiftBasedEndTime: '06:00:AM',
  };
  expect(clockNotes(shift, true, 'America/New_York', 'Europe/Berlin')).toEqual([
    'At the facility: 02:00 PM to 12:00 AM',
  ]);
});
