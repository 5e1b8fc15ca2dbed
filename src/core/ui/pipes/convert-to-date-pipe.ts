import { Pipe, type PipeTransform } from '@angular/core';
import { readInstant } from '../../time/texts';

/** The moment that lies a duration ("hours:minutes") after another one, whatever the clocks do meanwhile. */
@Pipe({ name: 'convertToDate' })
export class ConvertToDatePipe implements PipeTransform {
  transform(duration: string, base: string | Date = new Date()): Date {
    const [hours, minutes] = duration.split(':').map(Number);
    const start = readInstant(base)?.epochMilliseconds ?? NaN;
    return new Date(start + ((hours || 0) * 60 + (minutes || 0)) * 60_000);
  }
}
