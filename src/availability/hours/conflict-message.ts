import type { AvailabilityConflict } from '../../core/records/availability';
import { readInstant, write } from '../../core/time/texts';
import { AvailabilityMessages } from './availability-messages';

function readConflicts(text: string): AvailabilityConflict[] | null {
  try {
    const list = JSON.parse(text) as AvailabilityConflict[] | null;
    return Array.isArray(list) && list.every((each) => each?.StartDateWithTime && each.EndDateWithTime) ? list : null;
  } catch {
    return null;
  }
}

/** Texts without a zone are already in that of the week. */
function textIn(zone: string, text: string): string {
  const hasZone = /(Z|[+-]\d\d:?\d\d)$/i.test(text);
  const moment = readInstant(text)?.toZonedDateTimeISO(hasZone ? zone : 'UTC');
  return moment ? write(moment, 'MM-DD-YYYY hh:mm A') : text;
}

/**
 * The message about a refused week, with the appointments that it would no longer cover, in the time zone of its
 * hours. A text that lists no appointments stays as it is.
 */
export function convertErrorMessageDate(text: string, zone: string): string {
  const conflicts = readConflicts(text);
  if (!conflicts?.length) return text;
  const lines = conflicts
    .toSorted((one, other) => one.StartDateWithTime.localeCompare(other.StartDateWithTime))
    .map(
      ({ StartDateWithTime, EndDateWithTime }) =>
        `\n${textIn(zone, StartDateWithTime)} to ${textIn(zone, EndDateWithTime)}\n`,
    );
  return AvailabilityMessages.Conflict.replace('{0}', () => lines.join(''));
}
