import { Pipe, type PipeTransform } from '@angular/core';

@Pipe({ name: 'truncate' })
export class TruncatePipe implements PipeTransform {
  transform<T extends string | null | undefined>(text: T, length = 12): T | string {
    return text && text.length > length ? `${text.slice(0, length)}...` : text;
  }
}
