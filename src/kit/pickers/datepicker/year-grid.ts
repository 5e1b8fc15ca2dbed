import { isDateDisabled } from './month-grid';

/** One cell of the grid of months. */
interface CalendarMonth {
  /** The first day of the month. */
  readonly date: Date;
  readonly isSelected: boolean;
  readonly isThisMonth: boolean;
  readonly isDisabled: boolean;
}

/** One cell of the grid of years. */
interface CalendarYear {
  /** The first of January. */
  readonly date: Date;
  readonly isSelected: boolean;
  readonly isThisYear: boolean;
  readonly isDisabled: boolean;
}

type Rules = [
  today?: Date,
  selectedDate?: Date,
  futureDateDisabled?: boolean,
  pastDateDisabled?: boolean,
  min?: Date,
  max?: Date,
];

function cells(dates: Date[], ...[today, selected, future = false, past = false, min, max]: Rules) {
  return dates.map((date) => {
    const isDisabled = isDateDisabled(date, today ?? date, future, past, min, max);
    return {
      date,
      isSelected: !isDisabled && +date === Number(selected),
      isNow: !isDisabled && +date === Number(today),
      isDisabled,
    };
  });
}

/** The months of a year. Today, the selected date and the bounds are given as the first days of their months. */
export function buildYearGrid(year: number, ...rules: Rules): CalendarMonth[] {
  const dates = Array.from({ length: 12 }, (_, month) => new Date(year, month, 1));
  return cells(dates, ...rules).map(({ isNow, ...cell }) => ({ ...cell, isThisMonth: isNow }));
}

/** The years of a decade with one more at either end. Today and the others are given as first days of their years. */
export function buildDecadeGrid(decade: number, ...rules: Rules): CalendarYear[] {
  const dates = Array.from({ length: 12 }, (_, place) => new Date(decade - 1 + place, 0, 1));
  return cells(dates, ...rules).map(({ isNow, ...cell }) => ({ ...cell, isThisYear: isNow }));
}
