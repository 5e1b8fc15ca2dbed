import { type CalendarScheduleDay, isBlock } from './hour-grid';

const morning = 7;

/** The hour in which the first appointment of some days begins, if they have any. */
export function firstHourOf(days: readonly CalendarScheduleDay[]): number | undefined {
  const hours = days.map(({ appointments, timeRange }) => {
    const booked = appointments.filter((item) => !isBlock(item));
    return timeRange.findIndex(({ range }) =>
      range.some(({ rangeStart, rangeEnd }) =>
        booked.some(({ startTime, endTime }) => startTime === rangeStart && endTime === rangeEnd),
      ),
    );
  });
  const [first] = hours.filter((hour) => hour >= 0).sort((one, other) => one - other);
  return first;
}

/**
 * The hour at which calendars open: that of the first appointment, else the first one from the morning on in which
 * somebody works. Those who work at night would see an empty grid in the morning.
 */
export function openingHourOf(days: readonly CalendarScheduleDay[]): number {
  const free = days
    .flatMap(({ appointments }) => appointments.filter(isBlock))
    .filter(({ status }) => status === 'Available');
  const hours = Array.from({ length: 24 }, (_, hour) => hour).filter((hour) => {
    const begin = String(hour).padStart(2, '0');
    return free.some(({ startTime, endTime }) => startTime.slice(0, 2) <= begin && endTime > `${begin}:00:00`);
  });
  return firstHourOf(days) ?? hours.find((hour) => hour >= morning) ?? hours[0] ?? morning;
}
