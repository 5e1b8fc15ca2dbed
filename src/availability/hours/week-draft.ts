import { computed, signal } from '@angular/core';
import type { AvailableDay, WeekWiseConfiguration } from '../../core/records/availability';
import { collides, daysOf, rangesPerDay, readRange } from '../../core/records/stored-week';
import { readDate, readTime, write, writeInstant } from '../../core/time/texts';
import { deviceZone, isSameZone } from '../../core/time/zones';
import { AvailabilityMessages } from './availability-messages';

const { MandatoryField, StartTimeLessThanEndTime, OverlappingSlot } = AvailabilityMessages.ErrorConstants;

/** A week as the page opens it: one that was never stored has no zone. */
export type OpenedWeek = Omit<WeekWiseConfiguration, 'availabilityTimeZone'> & { availabilityTimeZone: string | null };

/** What a time field holds before anything is entered. */
const noTime = '::';

interface TimeRange {
  /** Stays with the range while others come and go. */
  key: number;
  /** "09:00 AM" as stored, "09:00:AM" as entered. */
  startTime: string;
  endTime: string;
}

interface AvailabilityTimeRange extends TimeRange {
  isValid: boolean;
  startError?: string;
  endError?: string;
}

/** One day as the editors show it. */
export interface DayWiseConfiguration {
  /** "YYYY/MM/DD" */
  date: string;
  timeRanges: readonly AvailabilityTimeRange[];
  isAvailable: boolean;
  /** Can only be read. */
  isAPastDate: boolean;
  isDayValid: boolean;
}

interface Day {
  date: string;
  isAPastDate: boolean;
  isAvailable: boolean;
  /** Kept while the day is off or free around the clock, so that a switch turned back brings them back. */
  ranges: readonly TimeRange[];
  stored: AvailableDay | undefined;
}

let lastKey = 0;

function newRange(startTime = noTime, endTime = noTime): TimeRange {
  lastKey += 1;
  return { key: lastKey, startTime, endTime };
}

const wholeDay: readonly TimeRange[] = [newRange('12:00 AM', '11:59 PM')];

function openDay(day: Temporal.PlainDate, days: readonly AvailableDay[], today: Temporal.PlainDate): Day {
  const stored = days.find(({ date }) => readDate(date)?.equals(day));
  const isAPastDate = Temporal.PlainDate.compare(day, today) < 0;
  const ranges = (stored?.timeRanges ?? []).map((text) => {
    // The fields would complete half a time by themselves.
    const [start, end] = text.split('-').map((time) => (isAPastDate || readTime(time) ? time : noTime));
    return newRange(start, end);
  });
  return {
    date: write(day, 'YYYY/MM/DD'),
    isAPastDate,
    isAvailable: ranges.length > 0,
    ranges,
    stored,
  };
}

function isEmpty({ startTime, endTime }: TimeRange): boolean {
  return startTime === noTime && endTime === noTime;
}

/** Whatever is half entered counts as missing, but a range that was not begun is nothing to complain about. */
function judge(ranges: readonly TimeRange[]): AvailabilityTimeRange[] {
  const spans = ranges.map(({ startTime, endTime }) => readRange(`${startTime}-${endTime}`));
  return ranges.map((range, index) => {
    const span = spans[index];
    if (span) {
      const isOverlapping = spans.some((other, at) => at !== index && other && collides(span, other));
      return { ...range, isValid: !isOverlapping, endError: isOverlapping ? OverlappingSlot : undefined };
    }
    if (isEmpty(range)) return { ...range, isValid: false };
    const [hasStart, hasEnd] = [range.startTime, range.endTime].map((time) => readTime(time) !== null);
    return {
      ...range,
      isValid: false,
      startError: !hasStart ? MandatoryField : hasEnd ? StartTimeLessThanEndTime : undefined,
      endError: hasEnd ? undefined : MandatoryField,
    };
  });
}

function toText({ startTime, endTime }: TimeRange): string {
  return [startTime, endTime].map((time) => write(readTime(time)!, 'hh:mm A')).join('-');
}

/**
 * A week, or a single day of it, while it is being edited. The record that it was opened with stays as it is. Its times
 * are clock times of its zone: another zone changes none of them.
 */
export class WeekDraft {
  private readonly days = signal<readonly Day[]>([]);
  private readonly opened: string;

  /** The zone chosen for the week. */
  readonly selectedTimeZone = signal<string | null>(null);
  /** The days that can be edited are free around the clock, those that are off aside. */
  readonly isAllDayTurnedOn = signal(false);

  readonly detailedDayWiseConfiguration = computed((): readonly DayWiseConfiguration[] =>
    this.days().map((day) => {
      const { date, isAPastDate, isAvailable } = day;
      const timeRanges = isAvailable ? judge(this.rangesOf(day)) : [];
      const isComplete =
        timeRanges.some(({ isValid }) => isValid) && timeRanges.every((range) => range.isValid || isEmpty(range));
      return { date, isAPastDate, isAvailable, timeRanges, isDayValid: !isAvailable || isComplete };
    }),
  );

  /** Past days are not judged: nobody could put them right. */
  readonly isValid = computed(() => {
    const edited = this.detailedDayWiseConfiguration().filter((day) => this.isEdited(day));
    return edited.every(({ isDayValid }) => isDayValid) && (edited.length > 0 || !this.selectedDay);
  });

  readonly isChanged = computed(() => this.content() !== this.opened);

  /** With `selectedDay`, "YYYY/MM/DD", that day alone can be edited. */
  constructor(
    readonly week: OpenedWeek,
    private readonly selectedDay?: string,
  ) {
    const today = Temporal.Now.plainDateISO();
    const stored = week.availableDaysInSelectedTimeZone ?? [];
    this.days.set((daysOf(week.week) ?? []).map((day) => openDay(day, stored, today)));
    this.selectedTimeZone.set(week.availabilityTimeZone);
    this.opened = this.content();
  }

  toggleDay(date: string, isAvailable: boolean): void {
    this.change(date, (day) => ({ ...day, isAvailable }));
    if (this.selectedDay && !isAvailable) this.isAllDayTurnedOn.set(false);
  }

  setTime(date: string, key: number, end: 'startTime' | 'endTime', time: string): void {
    this.changeRanges(date, (ranges) =>
      ranges.map((range) => (range.key === key ? { ...range, [end]: time || noTime } : range)),
    );
  }

  addRange(date: string): void {
    this.changeRanges(date, (ranges) => (ranges.length < rangesPerDay ? [...ranges, newRange()] : ranges));
  }

  /** A day without its last range is off. */
  removeRange(date: string, key: number): void {
    if (this.isAllDayTurnedOn()) this.toggleDay(date, false);
    else this.changeRanges(date, (ranges) => ranges.filter((range) => range.key !== key));
  }

  /** The record to save. */
  toRecord(): WeekWiseConfiguration {
    return {
      ...this.week,
      lastUpdatedDate: writeInstant(Temporal.Now.instant()),
      availabilityTimeZone: this.selectedTimeZone() ?? deviceZone(),
      availableDaysInSelectedTimeZone: this.days()
        .filter(({ isAvailable }) => isAvailable)
        .map((day) => ({ date: day.date, timeRanges: this.textsOf(day) })),
    };
  }

  private isEdited({ date, isAPastDate }: { date: string; isAPastDate: boolean }): boolean {
    return !isAPastDate && (!this.selectedDay || date === this.selectedDay);
  }

  private rangesOf(day: Day): readonly TimeRange[] {
    return this.isAllDayTurnedOn() && this.isEdited(day) ? wholeDay : day.ranges;
  }

  /** Days that cannot be edited go back as they came. */
  private textsOf(day: Day): string[] {
    if (!this.isEdited(day)) return day.stored?.timeRanges ?? [];
    return judge(this.rangesOf(day))
      .filter(({ isValid }) => isValid)
      .map(toText);
  }

  /** What would be lost, as a text to compare. */
  private content(): string {
    const zone = this.selectedTimeZone() ?? deviceZone();
    const isSame = isSameZone(zone, this.week.availabilityTimeZone ?? deviceZone());
    const days = this.days().map((day) => {
      const ranges = day.isAvailable ? this.rangesOf(day).filter((range) => !isEmpty(range)) : [];
      const times = ranges.flatMap(({ startTime, endTime }) => [startTime, endTime]);
      return [day.isAvailable, ...times.map((time) => readTime(time)?.toString() ?? time)];
    });
    return JSON.stringify([isSame || zone, days]);
  }

  private change(date: string, change: (day: Day) => Day): void {
    this.days.update((days) =>
      days.map((day) => {
        if (day.date !== date || !this.isEdited(day)) return day;
        const changed = change(day);
        const isBare = changed.isAvailable && !changed.ranges.length;
        return isBare ? { ...changed, ranges: [newRange()] } : changed;
      }),
    );
  }

  private changeRanges(date: string, change: (ranges: readonly TimeRange[]) => readonly TimeRange[]): void {
    this.change(date, (day) => {
      const ranges = change(day.ranges);
      return { ...day, ranges, isAvailable: ranges.length > 0 };
    });
  }
}
