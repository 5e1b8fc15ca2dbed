import { Pipe, type PipeTransform } from '@angular/core';

const numbers = new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** A distance with its unit: "1,204.50 Miles". */
@Pipe({ name: 'miles' })
export class MilesPipe implements PipeTransform {
  transform(distance: number | null | undefined): string {
    return distance == null ? '' : `${numbers.format(distance)} Miles`;
  }
}
