import { Pipe, type PipeTransform } from '@angular/core';

/** The records whose name holds the text. Not pure, because screens also change the list itself. */
@Pipe({ name: 'searchFilter', pure: false })
export class SearchFilterPipe implements PipeTransform {
  transform<T extends { name?: string | null }>(records: T[], search?: string | null): T[] {
    if (!search?.trim()) return records;
    return records.filter(({ name }) => name?.toLowerCase().includes(search.toLowerCase()));
  }
}
