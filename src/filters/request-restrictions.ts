import type { ServiceRequestFilter } from '../core/clients/service-request-filter';
import { filterStatuses } from '../core/records/service-request-status';
import type { Restriction } from '../core/ui/restrictions';
import type { FilterChoice } from './filter-dialog';

/** What the filter asks the service for after a choice of procedures and tags. */
export function pickedFilter(picked: FilterChoice): Partial<ServiceRequestFilter> {
  return {
    picked,
    selectedProcedureList: picked.procedures.map(({ procedureId }) => procedureId),
    selectedTagList: picked.tags.map(({ id }) => id).join(),
  };
}

/** What the picked procedures and tags keep out of a list. */
export function pickedRestrictions(
  { procedures, tags }: FilterChoice,
  change: (picked: Partial<FilterChoice>) => void,
): Restriction[] {
  return [
    {
      name: 'Procedures',
      text: procedures.map(({ procedureName }) => procedureName).join(', '),
      lift: () => change({ procedures: [] }),
    },
    { name: 'Tags', text: tags.map(({ name }) => name).join(', '), lift: () => change({ tags: [] }) },
  ];
}

/** All that a filter keeps out of a list of service requests. `fields` are those that the present layout shows. */
export function requestRestrictions(
  { searchText, statusList, dateRangePicker, picked = { procedures: [], tags: [] } }: ServiceRequestFilter,
  fields: readonly string[],
  change: (filter: Partial<ServiceRequestFilter>) => void,
): Restriction[] {
  const restrictions: Restriction[] = [
    { name: 'Search', text: searchText ?? '', lift: () => change({ searchText: '' }) },
    { name: 'Status', text: filterStatuses(statusList).join(', '), lift: () => change({ statusList: [] }) },
    {
      name: 'Date Range',
      text: dateRangePicker ?? '',
      lift: () => change({ dateRangePicker: '', startDate: null, endDate: null }),
    },
    ...pickedRestrictions(picked, (other) => change(pickedFilter({ ...picked, ...other }))),
  ];
  return restrictions.map((each) => ({ ...each, isField: fields.includes(each.name) }));
}
