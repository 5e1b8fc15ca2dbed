import { Pipe, type PipeTransform } from '@angular/core';
import { readInstant } from '../../time/texts';

type SortType = 'string' | 'number' | 'boolean' | 'date';

function compare(a: unknown, b: unknown, type: SortType): number {
  if (type === 'boolean') return Number(!!b) - Number(!!a);
  if (!a || !b) return Number(!!a) - Number(!!b);
  if (type === 'number') return Number(a) - Number(b);
  if (type === 'date') {
    const [first, second] = [a, b].map((value) => readInstant(value as string | Date)?.epochMilliseconds);
    return first === undefined || second === undefined ? 0 : first - second;
  }
  const [first, second] = [String(a).toLowerCase(), String(b).toLowerCase()];
  return first < second ? -1 : Number(first > second);
}

/** Sorts the given list itself; missing values come first when ascending. */
@Pipe({ name: 'sortBy' })
export class SortByPipe implements PipeTransform {
  transform<T>(list: T[], key: keyof T & string, type: SortType = 'string', isAscending = true): T[] {
    return list.sort((a, b) => compare(a[key], b[key], type) * (isAscending ? 1 : -1));
  }
}
