import type { QueryValues } from '../core/clients/backend';

/** What a report is restricted to. It starts empty; a field travels once it holds a value. */
export interface ReportFilter {
  pageLimit?: number;
  minDate?: string | null;
  maxDate?: string | null;
  searchUser?: string | null;
  searchReq?: string | null;
  /** "inviteddate:asc" */
  sort?: string | null;
  continuationToken?: string | null;
}

export interface ServiceRequestReportFilter extends Omit<ReportFilter, 'searchUser'> {
  /** As queries name them: "ontheway". */
  status?: string[] | null;
  /** Ids, joined by commas. */
  procedures?: string;
  tags?: string;
}

/** A page of a report has so many rows. */
export const reportPageSize = 25;

/**
 * The query of a report, its fields in the order in which they were first set. A list of statuses that was emptied still
 * says so; other empty values are left out. The whole report begins at its first row.
 */
export function reportQuery(filter: ReportFilter | ServiceRequestReportFilter, isDownload: boolean): QueryValues {
  const whole = isDownload && { pageLimit: undefined, continuationToken: undefined };
  const values = Object.entries({ ...filter, ...whole }).filter(([, value]) => Boolean(value));
  return { ...(Object.fromEntries(values) as QueryValues), downloadReport: isDownload };
}

/** Rows that were ticked. Without any, the whole report is downloaded. */
export interface ReportSelection {
  isSelected: boolean;
  selectedItems: readonly object[];
}

/** What the filter bar sets for the reports on users and pre-orders. */
export interface ReportFilterChange {
  /** The text of a range field: "01/05/2026-01/07/2026". */
  dateRange?: string | null;
  searchEmail?: string | null;
}

export interface ServiceRequestReportFilterChange extends ReportFilterChange {
  /** The texts shown, joined by commas. */
  statusList?: string | null;
  proceduresList?: string;
  tagList?: string;
  sortBy?: string | null;
}
