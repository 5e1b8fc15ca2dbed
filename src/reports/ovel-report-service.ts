import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, type Observable, Subject } from 'rxjs';
import { Backend } from '../core/clients/backend';
import type { PagedAnswer } from '../core/records/answers';
import type { PreorderReportRow } from '../core/records/pre-orders';
import type { ReportColumn } from '../core/records/reports';
import {
  type ReportFilter,
  type ReportFilterChange,
  reportPageSize,
  reportQuery,
  type ReportSelection,
} from './report-query';
import { ReportContent } from './report-service';

/** A customer of the loaded pre-orders, for the suggestions of the search. */
type ReportedCustomer = Readonly<Record<'id' | 'name', string>>;

/** The report on pre-orders, and what its page, filter bar and table tell one another. */
@Injectable({ providedIn: 'root' })
export class OvelReportService extends ReportContent {
  readonly selectedTableHeaders$ = new BehaviorSubject<readonly ReportColumn[]>([]);
  readonly selectedTableRows$ = new BehaviorSubject<ReportSelection | null>(null);
  readonly selectedFilter$ = new BehaviorSubject<ReportFilterChange | null>(null);
  readonly downloadReport$ = new Subject<void>();
  readonly userList$ = new BehaviorSubject<readonly ReportedCustomer[]>([]);

  private readonly backend = inject(Backend);
  private filter: ReportFilter = {};

  createFilter(): ReportFilter {
    return (this.filter = {});
  }

  getOvelReport(download: false): Observable<PagedAnswer<PreorderReportRow>>;
  getOvelReport(download: true): Observable<ArrayBuffer | null>;
  getOvelReport(download: boolean): Observable<PagedAnswer<PreorderReportRow> | ArrayBuffer | null> {
    const path = 'ovel/api/OvelPreorderRequest/report';
    this.filter.pageLimit = reportPageSize;
    const query = reportQuery(this.filter, download);
    return download ? this.backend.file(path, { query }) : this.backend.json('GET', path, { query });
  }
}
