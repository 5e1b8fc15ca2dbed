import type { TagRecord } from '../records/order-forms';
import type { LinkedProcedure } from '../records/procedures';
import type { QueryValues } from './backend';

/** What a list of service requests is asked for. Absent and null fields are not sent, empty ones are. */
export class ServiceRequestFilter {
  /** The size of a page. 0 lets the counted lists answer 50, -1 asks for everything. */
  maxItemCount = 20;
  continuationToken?: string | null;
  /** Tag ids joined by ","; a list of them is taken as well. */
  selectedTagList?: string | string[] | null;
  /** Procedure ids. */
  selectedProcedureList: string[] = [];
  searchText?: string | null;
  /** The appointment's range, both ends as ISO 8601 in UTC. */
  startDate?: string | null;
  endDate?: string | null;
  /** In the form of queries: "ontheway". */
  statusList: string[] = [];
  sortBy?: `${'appointmentdate' | 'creationdate'}:${'asc' | 'desc'}` | null;
  /** Ids of health specialists. */
  HealthSpecialists: string[] = [];
  /** What a health specialist's screen looks for. */
  SearchByIDorOrderForm?: string | null;
  /** The text of the page's date field; it is never sent. */
  dateRangePicker?: string;
  /** The records behind the ids of procedures and tags; never sent. */
  picked?: { procedures: readonly LinkedProcedure[]; tags: readonly TagRecord[] };
}

const everyList = {
  PageLimit: 'maxItemCount',
  Tags: 'selectedTagList',
  Procedures: 'selectedProcedureList',
  MinDate: 'startDate',
  MaxDate: 'endDate',
} as const;

const orderedList = { ...everyList, Status: 'statusList', Sort: 'sortBy' } as const;

/** Which field of the filter travels under which name. The search text has two names, depending on the list. */
const parameters = {
  all: {
    ...orderedList,
    ContinuationToken: 'continuationToken',
    SearchReq: 'searchText',
    HealthSpecialists: 'HealthSpecialists',
  },
  requester: { ...orderedList, ContinuationToken: 'continuationToken', SearchByIDorOrderForm: 'searchText' },
  healthSpecialist: {
    ...orderedList,
    SearchReq: 'searchText',
    SearchByIDorOrderForm: 'SearchByIDorOrderForm',
  },
  opportunities: { ...everyList, SearchReq: 'searchText' },
} satisfies Record<string, Record<string, keyof ServiceRequestFilter>>;

export function serviceRequestQuery(list: keyof typeof parameters, filter: ServiceRequestFilter): QueryValues {
  const fields: Record<string, Exclude<keyof ServiceRequestFilter, 'picked'>> = parameters[list];
  return Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, filter[field]]));
}
