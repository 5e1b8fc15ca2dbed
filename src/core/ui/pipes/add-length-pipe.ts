import { Pipe, type PipeTransform } from '@angular/core';

/** "Requests (4)"; a count of zero is not shown. */
@Pipe({ name: 'addLength' })
export class AddLengthPipe implements PipeTransform {
  transform(text: string, count?: number | null): string {
    return count ? `${text} (${count})` : text;
  }
}
