import { Pipe, type PipeTransform } from '@angular/core';

/** The records whose name contains the text. Not pure, because pages also change the list in place. */
@Pipe({ name: 'searchFilter', pure: false })
export class SearchFilterPipe implements PipeTransform {
  transform<T extends { name?: string | null }>(records: T[], search?: string | null): T[] {
    const wanted = search?.trim().toLowerCase();
    return wanted ? records.filter(({ name }) => name?.toLowerCase().includes(wanted)) : records;
  }
}
