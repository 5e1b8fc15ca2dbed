import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ReportColumn, UserReportRow } from '../core/records/reports';
import { ReportService } from './report-service';
import { ReportTableComponent } from './report-table';
import { type ReportCell, ReportTable, setDates } from './report-table-model';
import { cutText } from './report-cells';
import { mediumDay } from './user-report-rows';

const days: readonly string[] = ['invitedDate', 'enrolledDate', 'updated', 'lastLogin', 'lastGPSUpdate'];

function cellOf(row: UserReportRow, { key }: ReportColumn): ReportCell {
  const text = row[key as keyof UserReportRow] ?? '';
  if (days.includes(key)) return { text: mediumDay(text) };
  return key === 'tagName' || key === 'procedure' ? cutText(text, 12) : { text };
}

/** The users of the organization, with what they have done last. */
@Component({
  selector: 'app-valdren-report',
  imports: [ReportTableComponent],
  template: `<app-report-table [table]="table" />`,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class UserReportComponent {
  private readonly service = inject(ReportService);
  private readonly filter = this.service.createFilter();
  private readonly columns = inject(ActivatedRoute).snapshot.data['table'] as ReportColumn[];

  protected readonly table = new ReportTable({
    service: this.service,
    filter: this.filter,
    columns: this.columns,
    id: ({ email }) => email,
    read: () => this.service.getUserReport(false),
    cell: cellOf,
    sortKeys: { 'Invited Date': 'inviteddate', 'Enrolled Date': 'enrolleddate', Type: 'role' },
    changes: this.service.selectedFilter$,
    apply: ({ dateRange, searchEmail }) => {
      setDates(this.filter, dateRange);
      this.filter.searchUser = searchEmail || null;
    },
    selection: this.service.selectedTableRows$,
    summary: ['person', 'userId', 'type'],
    widths: {
      organization: 16,
      userId: 20,
      person: 12,
      type: 14,
      invitedDate: 15,
      enrolledDate: 16,
      updated: 12,
      lastLogin: 12,
      lastGPSUpdate: 14,
      tagName: 12,
      procedure: 12,
    },
  });

  constructor() {
    this.service.selectedTableHeaders$.next(this.columns);
  }
}
