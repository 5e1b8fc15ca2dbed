import { Pipe, type PipeTransform } from '@angular/core';

/** "ada QUINN" as "Ada Quinn". The framework's own pipe brings so many letters along that every first load would pay for it. */
@Pipe({ name: 'titlecase' })
export class TitleCasePipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return (text ?? '').replace(/\p{L}\S*/gu, (word) => word[0]!.toUpperCase() + word.slice(1).toLowerCase());
  }
}
