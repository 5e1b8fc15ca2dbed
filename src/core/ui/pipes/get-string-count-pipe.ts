import { Pipe, type PipeTransform } from '@angular/core';
import { padZero } from '../../time/texts';

@Pipe({ name: 'getStringCount' })
export class GetStringCountPipe implements PipeTransform {
  transform(count?: number | null): string {
    return padZero(count);
  }
}
