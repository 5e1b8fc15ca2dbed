import { buildMonthGrid } from './month-grid';

const today = new Date(2026, 1, 10);
const dates = (cells: { date: Date }[]): string[] =>
  cells.map(({ date }) => `${date.getMonth() + 1}/${date.getDate()}`);

describe('the grid of a month', () => {
  it.each([
    ['February 2026 from Sunday', 1, 2026, 0, '2/1', '3/14'],
    ['February 2026 from Monday', 1, 2026, 1, '1/26', '3/8'],
    ['June 2026, which begins on a Monday, from Monday', 5, 2026, 1, '6/1', '7/12'],
    ['June 2026 from Sunday', 5, 2026, 0, '5/31', '7/11'],
  ] as const)('begins with the week of the first day: %s', (_name, month, year, weekStart, first, last) => {
    const shown = dates(buildMonthGrid(month, year, today, [], false, false, undefined, undefined, weekStart));
    expect([shown.length, shown[0], shown.at(-1)]).toEqual([42, first, last]);
  });

  it('shows every day once, at midnight, whatever the clocks do', () => {
    for (let month = 0; month < 12; month++) {
      const cells = buildMonthGrid(month, 2024, today);
      expect(new Set(dates(cells)).size).toBe(42);
      expect(cells.every(({ date }) => date.getHours() === 0)).toBe(true);
    }
  });

  it('marks selected days, today and the range, but no disabled day and none of another month', () => {
    const selected = [new Date(2026, 1, 9), new Date(2026, 2, 2)];
    const cells = buildMonthGrid(1, 2026, today, selected, false, false, undefined, new Date(2026, 1, 12));
    const marked = (mark: 'isSelected' | 'isToday' | 'isWithinRange'): string[] =>
      dates(cells.filter((cell) => cell[mark]));
    expect(marked('isSelected')).toEqual(['2/9']);
    expect(marked('isToday')).toEqual(['2/10']);
    expect(marked('isWithinRange')).toEqual(['2/9', '2/10', '2/11', '2/12']);
    expect(cells.filter(({ isDisabled }) => isDisabled)).toHaveLength(42 - 12);
  });
});
