import { Pipe, type PipeTransform } from '@angular/core';
import { knownZone, readInstant, write } from '../../time/texts';

/** A moment by the clocks of a facility; without a known zone in UTC. */
@Pipe({ name: 'convertTimeZone' })
export class ConvertTimeZonePipe implements PipeTransform {
  transform(
    instant: string | Date | null | undefined,
    zone: string | null = 'Asia/Calcutta',
    pattern = 'MM/DD/yyyy',
  ): string | null | undefined {
    const moment = readInstant(instant);
    if (!moment) return instant instanceof Date ? '' : instant;
    // A text without offset is already the facility's clock time.
    const isClockTime = typeof instant === 'string' && !/(Z|[+-]\d{2}:?\d{2})$/i.test(instant.trim());
    return write(moment.toZonedDateTimeISO(isClockTime ? 'UTC' : knownZone(zone)), pattern);
  }
}
