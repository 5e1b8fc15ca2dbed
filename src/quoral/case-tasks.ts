import { WEEKDAY_NAMES } from '../core/records/app-constants';
import { memberName } from '../core/records/enumeration';
import { CaseTaskState, type QuoralCaseTask } from '../core/records/remote-bookings';
import { readInstant, write } from '../core/time/texts';

/** A case task as the details of its booking show it. */
export interface Appointment {
  id: string;
  /** "Friday, May 3, 2024, 10:00 - 11:00", in local time. */
  slot: string;
  /** Empty for a state that is not known here. */
  state: string;
  canCancel: boolean;
  /** Whether the slot has to be paid even if it is cancelled now. */
  isCharged: boolean;
}

/**
 * The appointments of a booking, earliest first. Those that have begun show their actual times, but whether one can be
 * cancelled depends on the planned ones.
 */
export function appointmentsOf(tasks: readonly QuoralCaseTask[], now: Temporal.ZonedDateTime): Appointment[] {
  const local = (text: string) => readInstant(text)?.toZonedDateTimeISO(now.timeZoneId);
  return tasks
    .map((task) => {
      const scheduled = local(task.scheduled_start);
      const start = local(task.actual_work_start) ?? scheduled;
      const end = local(task.actual_work_end) ?? local(task.estimated_end);
      const isOver = [CaseTaskState.Cancelled, CaseTaskState.Closed].some((state) => String(state) === task.state);
      const day = start && `${WEEKDAY_NAMES[start.dayOfWeek % 7]}, ${write(start, 'MMMM d, yyyy, HH:mm')}`;
      return {
        at: start?.epochMilliseconds ?? 0,
        id: task.sys_id,
        slot: `${day ?? ''} - ${end ? write(end, 'HH:mm') : ''}`,
        state: memberName(CaseTaskState, Number(task.state)) ?? '',
        canCancel: !isOver && Boolean(scheduled && Temporal.ZonedDateTime.compare(scheduled, now) > 0),
        isCharged: Boolean(scheduled && findDifferenceInDays(now, scheduled) < 28),
      };
    })
    .sort((a, b) => a.at - b.at)
    .map(({ at, ...appointment }) => appointment);
}

/** The difference in calendar days, regardless of the time of day. */
function findDifferenceInDays(from: Temporal.ZonedDateTime, to: Temporal.ZonedDateTime): number {
  return from.toPlainDate().until(to.toPlainDate()).days;
}
