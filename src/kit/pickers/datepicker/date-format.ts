import { isDateDisabled } from './month-grid';

type Kind = 'date' | 'month' | 'year';

/** What one part of a typed date says; without `part` it says nothing. */
interface PartReading {
  readonly isValid: boolean;
  readonly value: number;
  readonly part?: Kind;
}

interface DateParts {
  year?: number;
  month?: number;
  date?: number;
}

const kinds: Readonly<Record<string, Kind>> = {
  D: 'date',
  DD: 'date',
  M: 'month',
  MM: 'month',
  MMM: 'month',
  YY: 'year',
  YYYY: 'year',
};

const limits: Readonly<Record<Kind, readonly [number, number]>> = {
  date: [1, 31],
  month: [1, 12],
  year: [1000, 9999],
};

/** The locales that show weekdays with three letters. All others show one letter. */
const shortWeekdays = ['en', 'de', 'es', 'fr', 'ru-ru', 'it-it', 'pt', 'pt-br'];

const unreadable: PartReading = { isValid: false, value: NaN };
const formats = new Map<string, Intl.DateTimeFormat>();

/** A date as the locale writes it. Making a format takes longer than drawing a day, so each is made once. */
export function nameOf(date: Date, locale: string, options: Intl.DateTimeFormatOptions): string {
  const language = locale || 'en';
  const key = `${language} ${JSON.stringify(options)}`;
  let format = formats.get(key);
  if (!format) formats.set(key, (format = new Intl.DateTimeFormat(language, options)));
  return format.format(date);
}

export function capitalized(name: string, locale: string): string {
  return name.charAt(0).toLocaleUpperCase(locale) + name.slice(1);
}

function tokensOf(pattern: string): string[] {
  return pattern.match(/(.)\1*/g) ?? [];
}

/** The full year for two digits: the one in the 1900s or the 2000s that is nearer to the present year. */
function fullYear(lastDigits: number): number {
  const now = new Date().getFullYear();
  return now - (1900 + lastDigits) < Math.abs(2000 + lastDigits - now) ? 1900 + lastDigits : 2000 + lastDigits;
}

/** Separates the parts of dates that are typed as digits alone. */
function spaced(typed: string, pattern: string): string {
  const runs = [
    // Eight digits tell where their year stands: there is no month 20.
    /\b(\d{4})(0[1-9]|1[0-2])(\d\d)\b/g,
    /\b(\d\d)(\d\d)(\d{4})\b/g,
    // Six digits do not tell it, and are read only where the year stands last.
    ...(/D.*Y/.test(pattern) ? [/\b(\d\d)(\d\d)(\d\d)\b/g] : []),
  ];
  return runs.reduce((text, run) => text.replace(run, '$1 $2 $3'), typed);
}

/** Moves four digits to where the pattern has its year. The month stands before the day in either order. */
function ordered(parts: readonly string[], pattern: string): readonly string[] {
  const year = parts.find((part) => /^\d{4}$/.test(part));
  if (!year || !/M.*D/.test(pattern)) return parts;
  const others = parts.filter((part) => part !== year);
  return pattern.startsWith('Y') ? [year, ...others] : [...others, year];
}

/**
 * The dates of a typed text as the pattern writes them: "1/5/27 - 2027-1-8" gives "01/05/2027" and "01/08/2027". Whole dates
 * need no separators. What is no date stays none.
 */
export function writtenInFull(typed: string, pattern: string, separator: string): string[] {
  const tokens = tokensOf(pattern);
  // Dots do not separate by themselves: dates with dots begin with the day, and "05.01.2027" is no first of May.
  const part = separator === '.' ? /[\p{L}\d]+/gu : /[\p{L}\d]+(?:\.\d+)*/gu;
  const parts = spaced(typed, pattern).match(part) ?? [];
  const inFull = (part: string, token = ''): string => {
    if (!/^\d+$/.test(part)) return part;
    return token === 'YYYY' && part.length === 2 ? String(fullYear(Number(part))) : part.padStart(token.length, '0');
  };
  return Array.from({ length: Math.ceil(parts.length / tokens.length) }, (_, date) =>
    ordered(parts.slice(date * tokens.length, (date + 1) * tokens.length), pattern)
      .map((part, place) => inFull(part, tokens[place]))
      .join(separator),
  );
}

/**
 * Dates as texts by a pattern such as "MMDDYYYY" and a separator. All dates are local and at midnight. Texts are
 * checked first and read afterwards; reading a text that has failed the check gives no meaningful date.
 */
export class DateFormat {
  static getFormattedDate(date: Date, pattern: string, separator: string, locale: string): string {
    return tokensOf(pattern)
      .map((token) => DateFormat._getFormattedPart(date, token, locale))
      .join(separator);
  }

  /** "MMDDYYYY" and "/" give "MM/DD/YYYY". */
  static insertSeperator(separator: string, pattern: string): string {
    return tokensOf(pattern).join(separator);
  }

  /** Whether the text is written like a date, which may be one that no calendar has: "02/30/2026". */
  static isWellFormed(text: string, pattern: string, separator: string, locale: string): boolean {
    const separated = DateFormat.insertSeperator(separator, pattern);
    return (
      DateFormat._hastheSameSeperatorCount(text, separated, separator) &&
      DateFormat._hasSameNoOfParts(text, separated, separator) &&
      DateFormat._validateAndGetParts(text, separated, separator, locale).every(({ isValid }) => isValid)
    );
  }

  static isValidDate(text: string, pattern: string, separator: string, locale: string, today: Date): boolean {
    if (!DateFormat.isWellFormed(text, pattern, separator, locale)) return false;
    const separated = DateFormat.insertSeperator(separator, pattern);
    const parts = DateFormat._extractActualParts(DateFormat._validateAndGetParts(text, separated, separator, locale));
    const date = DateFormat._extractDateFromParts(parts, today);
    return (
      date.getMonth() === (parts.month ?? today.getMonth()) &&
      date.getFullYear() === (parts.year ?? today.getFullYear())
    );
  }

  static parseDate(text: string, separated: string, separator: string, locale: string, today: Date): Date {
    const readings = DateFormat._validateAndGetParts(text, separated, separator, locale);
    return DateFormat._extractDateFromParts(DateFormat._extractActualParts(readings), today);
  }

  static parseRangeDates(
    text: string,
    separated: string,
    separator: string,
    locale: string,
    today: Date,
  ): [from: Date, to: Date] {
    const [from, to] = DateFormat.extractFromToParts(text, separator, separated);
    return [
      DateFormat.parseDate(from, separated, separator, locale, today),
      DateFormat.parseDate(to, separated, separator, locale, today),
    ];
  }

  /**
   * Splits a range at the hyphen between its dates. Everything after that belongs to the second text, so that surplus
   * text makes it invalid.
   */
  static extractFromToParts(text: string, separator: string, separated: string): [from: string, to: string] {
    const within = separator === '-' ? DateFormat._getOccurenceCount(separated, '-') : 0;
    const parts = text.split('-');
    if (within && parts.length < within + 2) return ['', ''];
    return [parts.slice(0, within + 1).join('-'), parts.slice(within + 1).join('-')];
  }

  /** Whether a field may hold the text: well formed, in order, and no day of it disabled. */
  static isValueValid(
    text: string,
    range: boolean,
    separator: string,
    pattern: string,
    futureDateDisabled: boolean,
    pastDateDisabled: boolean,
    today: Date,
    min: string | undefined,
    max: string | undefined,
    locale: string,
  ): boolean {
    const separated = DateFormat.insertSeperator(separator, pattern);
    const texts = range ? DateFormat.extractFromToParts(text, separator, separated) : [text];
    if (!texts.every((each) => each && DateFormat.isValidDate(each, pattern, separator, locale, today))) return false;
    const dates = texts.map((each) => DateFormat.parseDate(each, separated, separator, locale, today));
    const [from, to] = dates;
    if (from && to && from > to) return false;
    return !dates.some((date) =>
      DateFormat._isDisabledDate(date, today, futureDateDisabled, pastDateDisabled, min, max),
    );
  }

  /** The day of a bound, always written "YYYY-MM-DD"; anything else sets no bound. */
  static parseBound(text: string | null | undefined, today: Date): Date | undefined {
    if (!text || !DateFormat.isValidDate(text, 'YYYYMMDD', '-', 'en', today)) return undefined;
    return DateFormat.parseDate(text, 'YYYY-MM-DD', '-', 'en', today);
  }

  static getShortMonthName(month: number, locale = 'en'): string {
    const language = locale || 'en';
    const day = DateFormat._getMonthDateDict()[month];
    return day ? capitalized(nameOf(day, language, { month: 'short' }), language) : '';
  }

  static getMonthIndex(name: string, locale: string): number {
    return DateFormat._getMonthDateDict().findIndex((_, month) => DateFormat.getShortMonthName(month, locale) === name);
  }

  /** The name of a weekday, 0 being Sunday, as the head of a calendar shows it. */
  static getWeekDays(weekday: number, locale = 'en'): string {
    const language = locale || 'en';
    const width = shortWeekdays.includes(language) ? 'short' : 'narrow';
    // May 2022 began on a Sunday.
    return capitalized(nameOf(new Date(2022, 4, 1 + weekday), language, { weekday: width }), language);
  }

  static _getFormattedPart(date: Date, token: string, locale: string): string {
    if (token === 'MMM') return DateFormat.getShortMonthName(date.getMonth(), locale);
    if (token === 'YY') return String(date.getFullYear()).slice(-2);
    const values = { date: date.getDate(), month: date.getMonth() + 1, year: date.getFullYear() };
    const kind = kinds[token];
    return kind ? String(values[kind]).padStart(token.length, '0') : token;
  }

  static _getOccurenceCount(text: string, separator: string): number {
    return text.split(separator).length - 1;
  }

  static _hastheSameSeperatorCount(text: string, separated: string, separator: string): boolean {
    return DateFormat._getOccurenceCount(text, separator) === DateFormat._getOccurenceCount(separated, separator);
  }

  static _hasSameNoOfParts(text: string, separated: string, separator: string): boolean {
    return text.split(separator).length === separated.split(separator).length;
  }

  static _extractVariousData(text: string, separated: string, separator: string): [token: string, part: string][] {
    const parts = text.split(separator);
    return separated.split(separator).map((token, place) => [token, parts[place] ?? '']);
  }

  static _isOfCorrectLengthAndNumber(token: string, part: string): boolean {
    if (token === 'YY') return /^\d\d$/.test(part);
    return (token.length === 1 || part.length === token.length) && Number.isInteger(Number(part));
  }

  static _validateAndGetPart(token: string, part: string, locale: string): PartReading {
    const kind = kinds[token];
    if (!kind) return unreadable;
    if (token === 'MMM') {
      const month = DateFormat._getMonthByStart(part, locale || 'en');
      return month < 0 ? unreadable : { isValid: true, value: month, part: kind };
    }
    const number = Number(part);
    if (Number.isNaN(number)) return unreadable;
    const [least, most] = token === 'YY' ? [0, 99] : limits[kind];
    return {
      isValid: DateFormat._isOfCorrectLengthAndNumber(token, part) && number >= least && number <= most,
      value: kind === 'month' ? number - 1 : token === 'YY' ? fullYear(number) : number,
      part: kind,
    };
  }

  static _validateAndGetParts(text: string, separated: string, separator: string, locale: string): PartReading[] {
    return DateFormat._extractVariousData(text, separated, separator).map(([token, part]) =>
      DateFormat._validateAndGetPart(token, part, locale),
    );
  }

  static _extractActualParts(readings: readonly PartReading[]): DateParts {
    const parts: DateParts = {};
    for (const { part, value } of readings) if (part) parts[part] = value;
    return parts;
  }

  /**
   * Parts that the pattern does not contain are taken from today. If the month is too short for today's day, its last
   * day counts.
   */
  static _extractDateFromParts(parts: DateParts, today: Date): Date {
    const year = parts.year ?? today.getFullYear();
    const month = parts.month ?? today.getMonth();
    const lastDay = new Date(year, month + 1, 0).getDate();
    return new Date(year, month, parts.date ?? Math.min(today.getDate(), lastDay));
  }

  static _isDisabledDate(
    date: Date,
    today: Date,
    futureDateDisabled: boolean,
    pastDateDisabled: boolean,
    min: string | undefined,
    max: string | undefined,
  ): boolean {
    const [first, last] = [DateFormat.parseBound(min, today), DateFormat.parseBound(max, today)];
    return isDateDisabled(date, today, futureDateDisabled, pastDateDisabled, first, last);
  }

  /** One day in each month, from which the name of the month is formatted. */
  static _getMonthDateDict(): Date[] {
    return Array.from({ length: 12 }, (_, month) => new Date(2022, month, 1));
  }

  /**
   * The first month whose long name begins with the typed text, or else the first whose short name does. So "ma" is
   * March, not May.
   */
  private static _getMonthByStart(start: string, locale: string): number {
    if (!start) return -1;
    const wanted = start.toLocaleLowerCase(locale);
    const find = (width: 'long' | 'short'): number =>
      DateFormat._getMonthDateDict().findIndex((day) =>
        nameOf(day, locale, { month: width }).toLocaleLowerCase(locale).startsWith(wanted),
      );
    const long = find('long');
    return long < 0 ? find('short') : long;
  }
}
