import { daysOf, readRange, weekOf } from './stored-week';

describe('a stored week', () => {
  it('runs from Sunday to Saturday, over the end of a year too', () => {
    const week = weekOf(Temporal.PlainDate.from('2025-12-31'));
    expect(week).toBe('20251228-20260103');
    expect(daysOf(week)?.map(({ day }) => day)).toEqual([28, 29, 30, 31, 1, 2, 3]);
    for (const key of ['20251229-20260104', '20251228-20260104', '20251228', '20260230-20260308', '']) {
      expect(daysOf(key), key).toBeNull();
    }
  });

  it.each([
    ['09:00 AM-01:30 PM', { from: 540, to: 810 }],
    ['12:00 AM-11:59 PM', { from: 0, to: 1439 }],
    ['09:00 AM-09:00 AM', null],
    ['05:00 PM-09:00 AM', null],
    ['09: AM-10:00 AM', null],
    ['09:00 AM-', null],
    ['09:00 AM-10:00 AM-11:00 AM', null],
  ])('reads the range %s', (text, range) => {
    expect(readRange(text)).toEqual(range);
  });
});
