import { Pipe, type PipeTransform } from '@angular/core';
import { readInstant } from '../../time/texts';

/** Adds a duration ("hours:minutes") to a moment. The result is right even if the clocks change in between. */
@Pipe({ name: 'convertToDate' })
export class ConvertToDatePipe implements PipeTransform {
  transform(duration: string, base: string | Date = new Date()): Date {
    const [hours, minutes] = duration.split(':').map(Number);
    const start = readInstant(base)?.epochMilliseconds ?? NaN;
    return new Date(start + ((hours || 0) * 60 + (minutes || 0)) * 60_000);
  }
}
