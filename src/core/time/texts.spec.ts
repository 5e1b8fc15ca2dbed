import { instantOf, readDate, readInstant, readTime, write, writeInstant } from './texts';

type Case = [text: string | null | undefined, read: string | null];
const empty = ['', ' ', '::', ':::', ':00:', null, undefined].map((text): Case => [text, null]);

describe('texts of dates and times', () => {
  it.each<Case>([
    ['03/05/2026', '2026-03-05'],
    ['3/5/2026', '2026-03-05'],
    ['2026-03-05', '2026-03-05'],
    ['2026/03/05', '2026-03-05'],
    ['20260305', '2026-03-05'],
    ['02/29/2028', '2028-02-29'],
    ['02/30/2026', null],
    ['13/01/2026', null],
    ['2026-03/05', null],
    ['03/05/2026-03/06/2026', null],
    ...empty,
  ])('reads the day %s', (text, day) => {
    expect(readDate(text)?.toString() ?? null).toBe(day);
  });

  it.each<Case>([
    ['09:30:00:AM', '09:30:00'],
    ['09:30:AM', '09:30:00'],
    ['09:30 pm', '21:30:00'],
    ['12:00 AM', '00:00:00'],
    ['12:15:00:PM', '12:15:00'],
    ['14:05 PM', '14:05:00'],
    ['14:05', '14:05:00'],
    ['00:00', '00:00:00'],
    ['23:59:59', '23:59:59'],
    ['24:00', null],
    ['10:60 AM', null],
    [':30:AM', null],
    ['09::AM', null],
    ...empty,
  ])('reads the time %s', (text, time) => {
    expect(readTime(text)?.toString() ?? null).toBe(time);
  });

  it.each<Case>([
    ['2026-03-05T14:30:00Z', '2026-03-05T14:30:00Z'],
    ['2026-03-05T14:30:00', '2026-03-05T14:30:00Z'],
    ['2026-03-05T14:30:00.1234567', '2026-03-05T14:30:00.1234567Z'],
    ['2026-03-05 14:30', '2026-03-05T14:30:00Z'],
    ['2026-03-05T14:30:00+05:30', '2026-03-05T09:00:00Z'],
    ['2026-03-05', '2026-03-05T00:00:00Z'],
    ['Thu Mar 05 2026 09:30:00 GMT+0530 (India Standard Time)', '2026-03-05T04:00:00Z'],
    ['2026-02-30T10:00:00Z', null],
    ['tomorrow', null],
    ...empty,
  ])('reads the moment %s', (text, moment) => {
    expect(readInstant(text)?.toString() ?? null).toBe(moment);
  });

  it.each([
    ['winter', '2026-03-07', '09:00', 'America/New_York', '2026-03-07T14:00:00Z'],
    ['summer', '2026-03-08', '09:00', 'America/New_York', '2026-03-08T13:00:00Z'],
    ['an hour that the clocks skip', '2026-03-08', '02:30', 'America/New_York', '2026-03-08T07:30:00Z'],
    ['a facility without a zone', '2026-03-08', '09:00', '', '2026-03-08T09:00:00Z'],
  ])('finds the moment of a clock time: %s', (_, date, time, zone, moment) => {
    expect(instantOf(readDate(date)!, readTime(time)!, zone).toString()).toBe(moment);
  });

  it('writes the forms that it reads', () => {
    const moment = Temporal.PlainDateTime.from('2026-03-05T00:07:09');
    const written = (pattern: string) => write(moment, pattern);
    expect(['MM/DD/YYYY', 'YYYY-MM-DD', 'yyyy/MM/dd', 'YYYYMMDD'].map(written)).toEqual([
      '03/05/2026',
      '2026-03-05',
      '2026/03/05',
      '20260305',
    ]);
    expect(['hh:mm:ss:A', 'hh:mm:A', 'hh:mm a', 'HH:mm'].map(written)).toEqual([
      '12:07:09:AM',
      '12:07:AM',
      '12:07 AM',
      '00:07',
    ]);
    expect(written('MMM dd, yyyy | MMMM d | M/D/YYYY, h:mm:ss A')).toBe(
      'Mar 05, 2026 | March 5 | 3/5/2026, 12:07:09 AM',
    );
    expect(writeInstant(readInstant('2026-03-05T14:30:00')!)).toBe('2026-03-05T14:30:00.000Z');
    expect(write(readTime('12:00 PM')!, 'hh:mm:A')).toBe('12:00:PM');
  });
});
