import { Pipe, type PipeTransform } from '@angular/core';
import { readInstant } from '../../time/texts';

const units = [
  ['year', 31_536_000],
  ['month', 2_592_000],
  ['week', 604_800],
  ['day', 86_400],
  ['hour', 3_600],
  ['minute', 60],
  ['second', 1],
] as const;

/** The age of a message in its largest whole unit. Pages pass the time of `injectNow`, so that the age grows. */
@Pipe({ name: 'messageTime' })
export class MessageTimePipe implements PipeTransform {
  transform(time: string | Date | null | undefined, now: Temporal.Instant): string | Date | null | undefined {
    const moment = readInstant(time);
    if (!moment) return time;
    const seconds = Math.floor((now.epochMilliseconds - moment.epochMilliseconds) / 1000);
    if (seconds < 29) return 'Just now';
    const [unit, length] = units.find(([, length]) => seconds >= length)!;
    const count = Math.floor(seconds / length);
    return `${count} ${unit}${count === 1 ? '' : 's'} ago`;
  }
}
