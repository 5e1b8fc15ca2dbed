import { Component, inject } from '@angular/core';
import { type ReportColumn, serviceRequestReportColumns } from '../core/records/reports';
import { statusQueryText } from '../core/records/service-request-status';
import type { ServiceRequestReportRow } from '../core/records/service-requests';
import { cutText, dayCell } from './report-cells';
import { ReportService } from './report-service';
import { ReportTableComponent } from './report-table';
import { type ReportCell, ReportTable, setDates } from './report-table-model';

const days: readonly string[] = [
  'actualCreatedDate',
  'scheduledStartDate',
  'actualArrivalDate',
  'actualCompletionDate',
];
const ids: Readonly<Record<string, string>> = {
  serviceRequestDurationType: 'service-request-duration-type-',
  createdBy: 'report-createdby-',
};

function cellOf(row: ServiceRequestReportRow, { key }: ReportColumn, place: number): ReportCell {
  const value = row[key as keyof ServiceRequestReportRow] ?? '';
  if (key === 'completionStatus' || key === 'autoAssign') return { text: value ? 'Yes' : 'No' };
  const text = String(value);
  if (days.includes(key)) return dayCell(text);
  // It comes in quotes.
  if (key === 'facilityTimeZone') return { text: text.slice(1, -1) };
  if (key === 'procedures' || key === 'tags') return cutText(text, 12);
  if (key === 'customField') return cutText(text, 50);
  return { text, id: ids[key] && `${ids[key]}${place}` };
}

/** The service requests of the organization, with how long each step took. */
@Component({
  selector: 'app-servicerequestreports',
  imports: [ReportTableComponent],
  template: `<app-report-table isFrozen columnWidth="14.375rem" [table]="table" />`,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class ServiceRequestReportsComponent {
  private readonly service = inject(ReportService);
  private readonly filter = this.service.createFilterServiceRequestReport();

  protected readonly table = new ReportTable({
    service: this.service,
    filter: this.filter,
    columns: serviceRequestReportColumns,
    id: ({ id }) => id,
    read: () => this.service.getServiceRequestReport(false),
    cell: cellOf,
    changes: this.service.selectedFilterSReqReport$,
    apply: ({ dateRange, searchEmail, statusList, proceduresList, tagList, sortBy }) => {
      setDates(this.filter, dateRange);
      this.filter.searchReq = searchEmail || null;
      this.filter.status = statusList == null ? null : statusList.split(',').map(statusQueryText);
      this.filter.procedures = proceduresList;
      this.filter.tags = tagList;
      this.filter.sort = sortBy;
    },
    selection: this.service.selectedSerReqTableRows$,
    summary: ['customUniqueRequestId', 'status', 'scheduledStartDate', 'ordererName'],
  });
}
