import { rowBlocks } from './row-blocks';

describe('rowBlocks', () => {
  const numbers = (from: number, to: number): string[] =>
    Array.from({ length: to - from + 1 }, (_, place) => String(from + place));
  const id = (row: string): string => row;
  const shape = (rows: string[], before = rowBlocks(numbers(1, 40), id)): string =>
    rowBlocks(rows, id, before)
      .map(({ key, rows: list }) => `${key}: ${list[0]}-${list.at(-1)}`)
      .join(', ');

  it.each([
    ['a new list', shape(numbers(1, 40), []), '1: 1-10, 2: 11-20, 3: 21-30, 4: 31-40'],
    ['a new row on top', shape(numbers(0, 40)), '1: 0-10, 2: 11-20, 3: 21-30, 4: 31-40'],
    ['a row less', shape(numbers(2, 40)), '1: 2-10, 2: 11-20, 3: 21-30, 4: 31-40'],
    ['a further page', shape(numbers(1, 60)), '1: 1-10, 2: 11-20, 3: 21-30, 4: 31-40, 5: 41-50, 6: 51-60'],
    ['many new rows on top', shape(numbers(-14, 40)), '5: -14--5, 6: -4-0, 1: 1-10, 2: 11-20, 3: 21-30, 4: 31-40'],
    [
      'a new row in the middle',
      shape([...numbers(1, 5), 'new', ...numbers(6, 40)]),
      '1: 1-10, 2: 11-20, 3: 21-30, 4: 31-40',
    ],
    [
      'a row that moves',
      shape([...numbers(1, 5), '35', ...numbers(6, 34), ...numbers(36, 40)]),
      '1: 1-10, 2: 11-20, 3: 21-30, 4: 31-40',
    ],
    ['nothing', shape([]), ''],
  ])('leaves the blocks of %s as they were', (_, shown, expected) => {
    expect(shown).toBe(expected);
  });
});
