import { Pipe, type PipeTransform } from '@angular/core';
import { knownZone, readInstant, write } from '../../time/texts';

/** A moment by the clocks of a facility; without a known zone in UTC. */
@Pipe({ name: 'convertTimeZone' })
export class ConvertTimeZonePipe implements PipeTransform {
  transform(
    instant: string | Date | null | undefined,
    ...options: [zone?: string | null, pattern?: string]
  ): string | null | undefined {
    const moment = readInstant(instant);
    if (!moment) return instant instanceof Date ? '' : instant;
    // India's zone stands for an argument that is left out, not for a facility whose zone is unknown.
    const [zone, pattern = 'MM/DD/yyyy'] = options.length ? options : ['Asia/Calcutta'];
    // A text without offset is already the facility's clock time.
    const isClockTime = typeof instant === 'string' && !/(Z|[+-]\d{2}:?\d{2})$/i.test(instant.trim());
    return write(moment.toZonedDateTimeISO(isClockTime ? 'UTC' : knownZone(zone)), pattern);
  }
}
