import { Pipe, type PipeTransform } from '@angular/core';
import { knownZone, readInstant, write } from '../../time/texts';

/** Shows a moment in the time zone of a facility, or in UTC if the zone is unknown. */
@Pipe({ name: 'convertTimeZone' })
export class ConvertTimeZonePipe implements PipeTransform {
  transform(
    instant: string | Date | null | undefined,
    ...options: [zone?: string | null, pattern?: string]
  ): string | null | undefined {
    const moment = readInstant(instant);
    if (!moment) return instant instanceof Date ? '' : instant;
    // India's zone is the default only if the argument is missing. A facility with an unknown zone passes an empty one.
    const [zone, pattern = 'MM/DD/yyyy'] = options.length ? options : ['Asia/Calcutta'];
    return write(moment.toZonedDateTimeISO(knownZone(zone)), pattern);
  }
}
