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

/** On this device's clocks; a text without a zone already means them. */
function localText(text: string): string {
  const hasZone = /(Z|[+-]\d\d:?\d\d)$/i.test(text);
  const moment = readInstant(text)?.toZonedDateTimeISO(hasZone ? Temporal.Now.timeZoneId() : 'UTC');
  return moment ? write(moment, 'MM-DD-YYYY hh:mm A') : text;
}

/** What a refused week would leave uncovered, in words; a text that lists no appointments stays as it is. */
export function convertErrorMessageDateToLocal(text: string): string {
  const conflicts = readConflicts(text);
  if (!conflicts?.length) return text;
  const lines = conflicts.map(
    ({ StartDateWithTime, EndDateWithTime }) => `\n${localText(StartDateWithTime)} to ${localText(EndDateWithTime)}\n`,
  );
  return AvailabilityMessages.Conflict.replace('{0}', () => lines.join(''));
}
