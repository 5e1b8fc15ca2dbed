import { DateFormat, writtenInFull } from './date-format';

const today = new Date(2024, 2, 15);
const day = (text: string): Date => new Date(`${text}T00:00:00`);

describe('dates by pattern', () => {
  it.each([
    ['MMDDYYYY', '/', 'en', '03/05/2024'],
    ['YYYYMMDD', '-', 'en', '2024-03-05'],
    ['DMMMYY', ' ', 'en', '5 Mar 24'],
    ['DMMMYYYY', '.', 'de', '5.Mär.2024'],
    ['MDYYYY', '/', 'en', '3/5/2024'],
    ['MYYYY', '$&', 'en', '3$&2024'],
  ])('are written by %s with "%s" in %s', (pattern, separator, locale, text) => {
    expect(DateFormat.getFormattedDate(new Date(2024, 2, 5), pattern, separator, locale)).toBe(text);
  });

  it.each([
    ['MMDDYYYY', '/', '02/29/2024', '2024-02-29'],
    ['MMDDYYYY', '/', '02/29/2023', null],
    ['MMDDYYYY', '/', '04/31/2024', null],
    ['MMDDYYYY', '/', '3/5/2024', null],
    ['MDYYYY', '/', '3/5/2024', '2024-03-05'],
    ['MMDDYYYY', '/', '03-05-2024', null],
    ['MMDDYYYY', '/', '03/05/24', null],
    ['MMDDYYYY', '/', '03/05/2024/', null],
    ['MMDDYYYY', '/', '', null],
    ['MMMMDDYYYY', '/', 'Marc/05/2024', null],
    ['DDMMYY', '.', '05.03.75', '2075-03-05'],
    ['DDMMYY', '.', '05.03.76', '1976-03-05'],
    ['DMMMYYYY', ' ', '5 MAR 2024', '2024-03-05'],
    ['DMMMYYYY', ' ', '5 March 2024', '2024-03-05'],
    ['DMMMYYYY', ' ', '5 ma 2024', '2024-03-05'],
    ['DMMMYYYY', ' ', '5 ju 2024', '2024-06-05'],
    ['DMMMYYYY', ' ', '5 März 2024', null],
    ['DMMMYYYY', ' ', '5  2024', null],
  ])('are read by %s with "%s": %s', (pattern, separator, text, expected) => {
    vi.setSystemTime(new Date(2025, 5, 1));
    expect(DateFormat.isValidDate(text, pattern, separator, 'en', today)).toBe(expected !== null);
    if (expected) {
      const separated = DateFormat.insertSeperator(separator, pattern);
      expect(DateFormat.parseDate(text, separated, separator, 'en', today)).toEqual(day(expected));
    }
    vi.useRealTimers();
  });

  it('take from today what the pattern lacks, within the length of the month', () => {
    const lastOfMonth = new Date(2024, 0, 31);
    expect(DateFormat.isValidDate('02/2023', 'MMYYYY', '/', 'en', lastOfMonth)).toBe(true);
    expect(DateFormat.parseDate('02/2023', 'MM/YYYY', '/', 'en', lastOfMonth)).toEqual(day('2023-02-28'));
  });

  it.each([
    ['a single date', '03/20/2024', {}, true],
    ['the first allowed day', '03/05/2024', { min: '2024-03-05' }, true],
    ['a day before it', '03/04/2024', { min: '2024-03-05' }, false],
    ['a bound that is written otherwise', '03/04/2024', { min: '2024-3-5' }, true],
    ['an empty bound', '03/04/2024', { min: '', max: '' }, true],
    ['a day after the last one', '03/21/2024', { max: '2024-03-20' }, false],
    ['today alone', '03/15/2024', { future: true, past: true }, true],
    ['tomorrow', '03/16/2024', { future: true }, false],
    ['yesterday', '03/14/2024', { past: true }, false],
    ['a range', '01/05/2024-02/10/2024', { range: true }, true],
    ['the same day twice', '01/05/2024-01/05/2024', { range: true }, true],
    ['a reversed range', '02/10/2024-01/05/2024', { range: true }, false],
    ['half a range', '01/05/2024-', { range: true }, false],
    ['a range with a tail', '01/05/2024-02/10/2024-anything', { range: true }, false],
    ['a range that ends too late', '01/05/2024-02/10/2024', { range: true, max: '2024-02-09' }, false],
    ['a range with hyphens', '2024-01-05-2024-02-10', { range: true, separator: '-', pattern: 'YYYYMMDD' }, true],
    ['the same with a tail', '2024-01-05-2024-02-10-', { range: true, separator: '-', pattern: 'YYYYMMDD' }, false],
  ])('are accepted or refused by a field: %s', (_name, text, given, expected) => {
    const rules = { range: false, separator: '/', pattern: 'MMDDYYYY', future: false, past: false, ...given };
    const { range, separator, pattern, future, past, min, max } = rules as typeof rules & {
      min?: string;
      max?: string;
    };
    expect(DateFormat.isValueValid(text, range, separator, pattern, future, past, today, min, max, 'en')).toBe(
      expected,
    );
  });

  it('split into the two days of a range', () => {
    expect(DateFormat.parseRangeDates('2024-01-05-2024-02-10', 'YYYY-MM-DD', '-', 'en', today)).toEqual([
      day('2024-01-05'),
      day('2024-02-10'),
    ]);
  });
});

it.each([
  ['12282026', ['12/28/2026']],
  ['010527', ['01/05/2027']],
  ['2027-1-15', ['01/15/2027']],
  ['20270115 20270116', ['01/15/2027', '01/16/2027']],
  ['1-5 2027.', ['01/05/2027']],
  ['05.01.2027', ['05.01.2027']],
  ['1/5/27 - 1 8 27', ['01/05/2027', '01/08/2027']],
  ['12/28', ['12/28']],
  ['12/28/202', ['12/28/0202']],
  ['Dec 28', ['Dec/28']],
  [' / ', []],
])('understands "%s" as %o', (typed, texts) => {
  expect(writtenInFull(typed, 'MMDDYYYY', '/')).toEqual(texts);
});

it.each([
  ['YYYYMMDD', '01/18/2027', '2027/01/18'],
  ['YYYYMMDD', '01182027', '2027/01/18'],
  ['YYYYMMDD', '27/1/18', '2027/01/18'],
  ['YYYYMMDD', '01/18/27', '2001/18/27'],
  ['YYYYMMDD', '270118', '270118'],
  ['DDMMYYYY', '20012027', '20/01/2027'],
  // No first of May.
  ['DDMMYYYY', '2027-01-05', '2027/01/2005'],
])('takes four digits for the year, wherever %s has it: %s', (pattern, typed, text) => {
  expect(writtenInFull(typed, pattern, '/')).toEqual([text]);
});

it('names months and weekdays in the language of the field', () => {
  expect(DateFormat.getShortMonthName(4, '')).toBe('May');
  expect(DateFormat.getMonthIndex('Mai', 'de')).toBe(4);
  expect(DateFormat.getMonthIndex('mai', 'de')).toBe(-1);
  expect(['en', 'de', 'zh', 'en-GB'].map((locale) => DateFormat.getWeekDays(0, locale))).toEqual([
    'Sun',
    'So',
    '日',
    'S',
  ]);
});
