import { computed, signal } from '@angular/core';
import type { AvailableDay, WeekWiseConfiguration } from '../../core/records/availability';
import { collides, daysOf, rangesPerDay, readRange } from '../../core/records/stored-week';
import { type Conflict, conflictText, merge } from '../../core/state/editing/merge';
import { readDate, readTime, write, writeInstant } from '../../core/time/texts';
import { deviceZone, isSameZone } from '../../core/time/zones';
import { AvailabilityMessages } from './availability-messages';

const { MandatoryField, StartTimeLessThanEndTime, EndsNextDay, OverlappingSlot } = AvailabilityMessages.ErrorConstants;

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

const midnight = '12:00 AM';
/** How the end of a day is stored. */
const lastMinute = '11:59 PM';
const wholeDay: readonly TimeRange[] = [newRange(midnight, lastMinute)];

function openDay(day: Temporal.PlainDate, days: readonly AvailableDay[], today: Temporal.PlainDate): Day {
  const stored = days.find(({ date }) => readDate(date)?.equals(day));
  const isAPastDate = Temporal.PlainDate.compare(day, today) < 0;
  const ranges = (stored?.timeRanges ?? []).map((text) => {
    // The fields would complete half a time by themselves.
    const [start, end] = text.split('-').map((time) => (isAPastDate || readTime(time) ? time : noTime));
    // Work until midnight reads as it was entered. A day around the clock has its own way to be written.
    return newRange(start, end === lastMinute && start !== midnight ? midnight : end);
  });
  return {
    date: write(day, 'YYYY/MM/DD'),
    isAPastDate,
    isAvailable: ranges.length > 0,
    ranges,
    stored,
  };
}

/** What a day says, as a text to compare. */
function contentOf({ isAvailable }: Day, ranges: readonly TimeRange[]): string {
  const times = isAvailable ? ranges.filter((range) => !isEmpty(range)) : [];
  const texts = times.flatMap(({ startTime, endTime }) => [startTime, endTime]);
  return JSON.stringify([isAvailable, ...texts.map((time) => readTime(time)?.toString() ?? time)]);
}

/** A week as two people change it: its zone, and the times of each day. */
function hoursOf({ availabilityTimeZone, availableDaysInSelectedTimeZone }: OpenedWeek): Record<string, string> {
  const days = (availableDaysInSelectedTimeZone ?? []).filter(({ timeRanges }) => timeRanges?.length);
  return {
    timeZone: availabilityTimeZone ?? deviceZone(),
    ...Object.fromEntries(days.map(({ date, timeRanges }) => [date, timeRanges!.join(', ')])),
  };
}

function isEmpty({ startTime, endTime }: TimeRange): boolean {
  return startTime === noTime && endTime === noTime;
}

/** Midnight as an end is that of the same day, which is stored as its last minute. */
function toText({ startTime, endTime }: Pick<TimeRange, 'startTime' | 'endTime'>): string {
  const [start, end] = [readTime(startTime), readTime(endTime)];
  if (!start || !end) return '';
  const isMidnight = end.equals(new Temporal.PlainTime());
  return [start, isMidnight ? end.subtract({ minutes: 1 }) : end].map((time) => write(time, 'hh:mm A')).join('-');
}

/** Whatever is half entered counts as missing, but a range that was not begun is nothing to complain about. */
function judge(ranges: readonly TimeRange[]): AvailabilityTimeRange[] {
  const spans = ranges.map(({ startTime, endTime }) => readRange(toText({ startTime, endTime })));
  return ranges.map((range, index) => {
    const span = spans[index];
    if (span) {
      const isOverlapping = spans.some((other, at) => at !== index && other && collides(span, other));
      return { ...range, isValid: !isOverlapping, endError: isOverlapping ? OverlappingSlot : undefined };
    }
    if (isEmpty(range)) return { ...range, isValid: false };
    const [start, end] = [readTime(range.startTime), readTime(range.endTime)];
    const isOverMidnight = start && end && Temporal.PlainTime.compare(end, start) < 0;
    return {
      ...range,
      isValid: false,
      startError: !start ? MandatoryField : end && !isOverMidnight ? StartTimeLessThanEndTime : undefined,
      endError: !end ? MandatoryField : isOverMidnight ? EndsNextDay : undefined,
    };
  });
}

/** "Meanwhile the availability on 03/05/2026 was changed to 09:00 AM-05:00 PM." */
function tell(conflict: Conflict): string {
  const day = readDate(conflict.path.slice(1));
  return conflictText(conflict, day ? `availability on ${write(day, 'MM/DD/YYYY')}` : undefined);
}

/**
 * A week, or a single day of it, while it is being edited. The record that it was opened with stays as it is. Its times
 * are clock times of its zone: another zone changes none of them.
 */
export class WeekDraft {
  private readonly days = signal<readonly Day[]>([]);
  /** The days as they are stored. */
  private readonly opened: ReadonlyMap<string, Day>;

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

  /** What stands in the way of saving, by the time that shows it. */
  readonly faults = computed(() => {
    const edited = this.detailedDayWiseConfiguration().filter((day) => this.isEdited(day));
    if (!edited.length && this.selectedDay) return new Map([['past', 'A day that is over cannot be changed']]);
    const broken = edited.filter(({ isDayValid }) => !isDayValid);
    return new Map(
      broken.map(({ date, timeRanges }) => {
        const isBroken = (range: AvailabilityTimeRange) => range.startError || range.endError;
        const range = timeRanges.find(isBroken) ?? timeRanges[0]!;
        const fault = isBroken(range) || MandatoryField;
        const day = readDate(date)!.toLocaleString('en-US', { weekday: 'long' });
        return [`time-${range.key}`, fault === MandatoryField ? `A time on ${day} is missing` : `${day}: ${fault}`];
      }),
    );
  });

  readonly isChanged = computed(() => {
    const zone = this.selectedTimeZone() ?? deviceZone();
    const isSame = isSameZone(zone, this.week.availabilityTimeZone ?? deviceZone());
    return !isSame || this.days().some((day) => this.isDayChanged(day));
  });

  /** With `selectedDay`, "YYYY/MM/DD", that day alone can be edited. `entered` goes on with an edit of the stored week. */
  constructor(
    readonly week: OpenedWeek,
    private readonly selectedDay?: string,
    entered: OpenedWeek = week,
  ) {
    const today = Temporal.Now.plainDateISO();
    const open = ({ availableDaysInSelectedTimeZone: days }: OpenedWeek): Day[] =>
      (daysOf(week.week) ?? []).map((day) => openDay(day, days ?? [], today));
    this.opened = new Map(open(week).map((day) => [day.date, day]));
    this.days.set(open(entered));
    this.selectedTimeZone.set(entered.availabilityTimeZone);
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

  /**
   * The record to save: what the user has changed, on the week as it is stored `now`. The texts tell what somebody else has
   * changed too, and always another zone, since that moves the times.
   */
  mergeInto(now: OpenedWeek): { record: WeekWiseConfiguration; conflicts: string[] } {
    const mine = hoursOf(this.toRecord());
    // A single day never changes the zone of a week that has one.
    if (this.selectedDay && now.availabilityTimeZone) mine['timeZone'] = hoursOf(this.week)['timeZone']!;
    const { record, conflicts } = merge(hoursOf(this.week), mine, hoursOf(now), { told: ['timeZone'] });
    const { timeZone, ...days } = record;
    return {
      record: {
        ...now,
        lastUpdatedDate: writeInstant(Temporal.Now.instant()),
        availabilityTimeZone: timeZone!,
        availableDaysInSelectedTimeZone: Object.entries(days)
          .sort(([one], [other]) => one.localeCompare(other))
          .map(([date, times]) => ({ date, timeRanges: times.split(', ') })),
      },
      conflicts: conflicts.map(tell),
    };
  }

  /** The week as the user has left it. */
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

  private isDayChanged(day: Day): boolean {
    const opened = this.opened.get(day.date)!;
    return contentOf(day, this.rangesOf(day)) !== contentOf(opened, opened.ranges);
  }

  /** Days that were left alone go back as they came. */
  private textsOf(day: Day): string[] {
    if (!this.isEdited(day) || !this.isDayChanged(day)) return this.opened.get(day.date)!.stored?.timeRanges ?? [];
    return judge(this.rangesOf(day))
      .filter(({ isValid }) => isValid)
      .map(toText);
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
