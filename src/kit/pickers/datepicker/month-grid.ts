/** One cell of a month in the calendar. Days of other months and disabled days carry no further mark. */
export interface CalendarDay {
  readonly date: Date;
  readonly isOtherMonthDay: boolean;
  readonly isSelected: boolean;
  readonly isToday: boolean;
  readonly isWithinRange: boolean;
  readonly isDisabled: boolean;
}

/** Whether a field refuses a day. Today itself and the days of the bounds are allowed. */
export function isDateDisabled(
  date: Date,
  today: Date,
  futureDateDisabled: boolean,
  pastDateDisabled: boolean,
  min?: Date,
  max?: Date,
): boolean {
  if ((futureDateDisabled && date > today) || (pastDateDisabled && date < today)) return true;
  return Boolean((min && date < min) || (max && date > max));
}

/** The six weeks that show a month, beginning with the week of its first day. */
export function buildMonthGrid(
  month: number,
  year: number,
  today: Date,
  selectedDates: readonly Date[] = [],
  futureDateDisabled = false,
  pastDateDisabled = false,
  min?: Date,
  max?: Date,
  weekStart: 0 | 1 = 0,
): CalendarDay[] {
  const before = (new Date(year, month, 1).getDay() - weekStart + 7) % 7;
  const [from, to] = selectedDates;
  return Array.from({ length: 42 }, (_, place) => {
    // Counting days of the month, not hours: a day with a clock change has 23 or 25 of them.
    const date = new Date(year, month, 1 - before + place);
    const isOtherMonthDay = date.getMonth() !== month;
    const isDisabled = isDateDisabled(date, today, futureDateDisabled, pastDateDisabled, min, max);
    const isMarked = !isOtherMonthDay && !isDisabled;
    return {
      date,
      isOtherMonthDay,
      isSelected: isMarked && selectedDates.some((selected) => +selected === +date),
      isToday: isMarked && +date === +today,
      isWithinRange: isMarked && from !== undefined && to !== undefined && date >= from && date <= to,
      isDisabled,
    };
  });
}
