import { clockNotes } from './appointment-clocks';

const start = (startDate: string, startTime: string) => ({ startDate, startTime });

it.each([
  ['the same clocks', start('12/27/2026', '02:00:00:PM'), 'Europe/Vienna', []],
  ['an unfinished entry', start('12/27/2026', ''), 'America/New_York', []],
  [
    'other clocks at the facility',
    start('12/27/2026', '02:00:00:AM'),
    'America/New_York',
    ['At the facility: 12/26/2026, 08:00 PM'],
  ],
  [
    'a time that clocks leave out',
    start('03/28/2027', '02:30:00:AM'),
    'Europe/Berlin',
    ['Clocks change on 03/28/2027: 02:30 AM does not exist and becomes 03:30 AM.'],
  ],
])('an appointment entered in Berlin tells about %s', (_name, entry, zone, notes) => {
  expect(clockNotes(entry, false, zone, 'Europe/Berlin')).toEqual(notes);
});

it('a shift tells both its ends at the facility', () => {
  const shift = {
    shiftBasedStartDate: '12/27/2026',
    shiftBasedStartTime: '08:00:PM',
    shiftBasedEndDate: '12/28/2026',
    shiftBasedEndTime: '06:00:AM',
  };
  expect(clockNotes(shift, true, 'America/New_York', 'Europe/Berlin')).toEqual([
    'At the facility: 12/27/2026, 02:00 PM to 12/28/2026, 12:00 AM',
  ]);
});
