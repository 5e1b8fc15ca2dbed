import { inject, Injectable, signal } from '@angular/core';
import { BehaviorSubject, map, type Observable, Subject } from 'rxjs';
import { Backend } from '../core/clients/backend';
import type { PagedAnswer } from '../core/records/answers';
import type { ReportColumn, UserReportRow } from '../core/records/reports';
import type { ServiceRequestReportRow } from '../core/records/service-requests';
import type { UserRecord } from '../core/records/users';
import {
  type ReportFilter,
  type ReportFilterChange,
  reportPageSize,
  reportQuery,
  type ReportSelection,
  type ServiceRequestReportFilter,
  type ServiceRequestReportFilterChange,
} from './report-query';
import { userReportRow } from './user-report-rows';

/** Whether the open table holds rows; without any there is nothing to download. */
export class ReportContent {
  private readonly isEmpty = signal(false);

  setReportContentStatus(rows: readonly unknown[] | null | undefined): void {
    this.isEmpty.set(!rows?.length);
  }

  getReportContentStatus(): boolean {
    return this.isEmpty();
  }
}

/** The reports on users and service requests, and what their page, its filter bar and its tables tell one another. */
@Injectable({ providedIn: 'root' })
export class ReportService extends ReportContent {
  readonly selectedTableHeaders$ = new BehaviorSubject<readonly ReportColumn[]>([]);
  readonly selectedTableRows$ = new BehaviorSubject<ReportSelection | null>(null);
  readonly selectedSerReqTableRows$ = new BehaviorSubject<ReportSelection | null>(null);
  readonly selectedFilter$ = new BehaviorSubject<ReportFilterChange | null>(null);
  readonly selectedFilterSReqReport$ = new BehaviorSubject<ServiceRequestReportFilterChange | null>(null);
  /** Asks for a file, once for each press of "Download". */
  readonly downloadReport$ = new Subject<void>();
  readonly downloadSerReqReport$ = new Subject<void>();

  private readonly backend = inject(Backend);
  private userFilter: ReportFilter = {};
  private serviceRequestFilter: ServiceRequestReportFilter = {};

  /** The table changes the very object that it gets here. */
  createFilter(): ReportFilter {
    return (this.userFilter = {});
  }

  createFilterServiceRequestReport(): ServiceRequestReportFilter {
    return (this.serviceRequestFilter = {});
  }

  /** The log of what users have done, as a CSV file; null when nothing has happened. */
  getAuditLog(): Observable<ArrayBuffer | null> {
    return this.backend.file('user/api/Administrator/logs');
  }

  getUserReport(download: false): Observable<PagedAnswer<UserReportRow>>;
  getUserReport(download: true): Observable<ArrayBuffer | null>;
  getUserReport(download: boolean): Observable<PagedAnswer<UserReportRow> | ArrayBuffer | null> {
    const path = 'user/api/UserDetails';
    this.userFilter.pageLimit = reportPageSize;
    const query = reportQuery(this.userFilter, download);
    if (download) return this.backend.file(path, { query });
    return this.backend
      .json<PagedAnswer<UserRecord>>('GET', path, { query })
      .pipe(map((answer) => ({ ...answer, data: (answer.data ?? []).map((user) => userReportRow(user)) })));
  }

  getServiceRequestReport(download: false): Observable<PagedAnswer<ServiceRequestReportRow>>;
  getServiceRequestReport(download: true): Observable<ArrayBuffer | null>;
  getServiceRequestReport(download: boolean): Observable<PagedAnswer<ServiceRequestReportRow> | ArrayBuffer | null> {
    const path = 'servicemanagement/api/ServiceRequest/report';
    this.serviceRequestFilter.pageLimit = reportPageSize;
    const query = reportQuery(this.serviceRequestFilter, download);
    return download ? this.backend.file(path, { query }) : this.backend.json('GET', path, { query });
  }
}
