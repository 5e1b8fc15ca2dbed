import { Pipe, type PipeTransform } from '@angular/core';

/** "ada QUINN" becomes "Ada Quinn". The framework's own pipe would add a large table of letters to every first load. */
@Pipe({ name: 'titlecase' })
export class TitleCasePipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return (text ?? '').replace(/\p{L}\S*/gu, (word) => word[0]!.toUpperCase() + word.slice(1).toLowerCase());
  }
}
