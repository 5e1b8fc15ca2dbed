import { Pipe, type PipeTransform } from '@angular/core';

/**
 * For names and addresses: "ada QUINN" becomes "Ada Quinn". Words with small and capital letters stay, as "McDonald", and
 * those that begin with a digit, as "5th". The framework's own pipe would add a large table of letters to every first load.
 */
@Pipe({ name: 'titlecase' })
export class TitleCasePipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return (text ?? '').replace(/(?<!\d\S*)\p{L}\S*/gu, (word) => {
      const isMixed = /\p{Ll}/u.test(word) && /\p{Lu}/u.test(word);
      return isMixed ? word : word[0]!.toUpperCase() + word.slice(1).toLowerCase();
    });
  }
}
