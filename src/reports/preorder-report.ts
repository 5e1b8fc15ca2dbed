import { Component, effect, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { PreorderReportRow } from '../core/records/pre-orders';
import type { ReportColumn } from '../core/records/reports';
import { OvelReportService } from './ovel-report-service';
import { momentCell } from './report-cells';
import { ReportTableComponent } from './report-table';
import { type ReportCell, ReportTable, setDates } from './report-table-model';

const moments: readonly string[] = [
  'dateCreated',
  'scheduledDate',
  'appointmentDate',
  'confirmationDate',
  'cancellationDate',
  'lastUpdatedDate',
];

function cellOf(row: PreorderReportRow, { key }: ReportColumn): ReportCell {
  const text = row[key as keyof PreorderReportRow] ?? '';
  if (moments.includes(key)) return momentCell(text);
  return key === 'startTime' && text ? { text: '', second: `${text} hrs` } : { text };
}

/** The pre-orders of the organization. */
@Component({
  selector: 'app-preorder-report',
  imports: [ReportTableComponent],
  template: `<app-report-table isFrozen [table]="table" />`,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class PreorderReportComponent {
  private readonly service = inject(OvelReportService);
  private readonly filter = this.service.createFilter();
  private readonly columns = inject(ActivatedRoute).snapshot.data['table'] as ReportColumn[];

  protected readonly table = new ReportTable({
    service: this.service,
    filter: this.filter,
    columns: this.columns,
    id: ({ id }) => id,
    read: () => this.service.getOvelReport(false),
    cell: cellOf,
    sortKeys: { 'Date Created': 'creationdate', 'Scheduled Date': 'appointmentdate', 'Program Name': 'programname' },
    changes: this.service.selectedFilter$,
    apply: ({ dateRange, searchEmail }) => {
      setDates(this.filter, dateRange);
      this.filter.searchReq = searchEmail || null;
    },
    selection: this.service.selectedTableRows$,
    summary: ['customerName', 'customerEmailId', 'appointmentDate', 'status'],
  });

  constructor() {
    this.service.selectedTableHeaders$.next(this.columns);
    // The search offers every customer met so far, also those that its own text has filtered out since.
    const customers = new Map<string, string>();
    effect(() => {
      for (const { customerEmailId, customerName } of this.table.records())
        customers.set(customerEmailId, customerName);
      this.service.userList$.next([...customers].map(([id, name]) => ({ id, name })));
    });
  }
}
