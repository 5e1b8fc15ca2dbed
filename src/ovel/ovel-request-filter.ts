import type { QueryValues } from '../core/clients/backend';
import type { PreorderStatus } from '../core/records/pre-orders';

/** What the list of pre-orders is asked for. Absent and null fields are not sent, empty ones are. */
export class OvelRequestFilter {
  /** The size of a page; 0 leaves it to the service. */
  pageLimit = 50;
  continuationToken?: string | null;
  /** Looked for in the customer's name and e-mail address. */
  searchReq?: string | null;
  /** The appointment's range, both ends as ISO 8601 in UTC. */
  startDate?: string | null;
  endDate?: string | null;
  /** In any letter case. */
  statusList: (PreorderStatus | Lowercase<PreorderStatus>)[] = [];
  sortBy?: 'creationdate:desc' | 'creationdate:asc';
  /** The text of the page's date field; it is never sent. */
  dateRangePicker?: string;
}

export function preorderQuery(filter: OvelRequestFilter): QueryValues {
  return {
    PageLimit: filter.pageLimit,
    ContinuationToken: filter.continuationToken,
    SearchReq: filter.searchReq,
    MinDate: filter.startDate,
    MaxDate: filter.endDate,
    Status: filter.statusList,
    Sort: filter.sortBy,
  };
}
