import { Pipe, type PipeTransform } from '@angular/core';
import { padZero } from '../../time/texts';

/** What is left of a countdown: whole hours, then minutes and seconds. */
@Pipe({ name: 'minuteSecond' })
export class MinuteSecondPipe implements PipeTransform {
  transform(seconds?: number | null): string {
    const left = seconds ?? 0;
    const hours = Math.floor(left / 3600);
    return hours > 0 ? `${hours} hr` : `${padZero(Math.floor(left / 60))}:${padZero(left % 60)}`;
  }
}
