import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { SERVICE_REQUEST_STATUS_LIST } from '../core/records/service-request-status';
import { FeatureFlagDirective } from '../core/ui/directives/feature-flag-directive';
import { type FilterChoice, FilterDialogComponent } from '../filters/filter-dialog';
import { UiKitModule } from '../kit/angular';
import { OvelReportService } from './ovel-report-service';
import type { ReportFilterChange, ServiceRequestReportFilterChange } from './report-query';
import { ReportService } from './report-service';
import { type ReportType, reportTypeOf, reportTypes } from './report-types';

const fields = {
  'User Report': { date: 'Invited Date', search: 'Search Name or Email ID' },
  'Service Request Report': { date: 'Date', search: 'Search Name or Email ID or Service ID' },
  Preorders: { date: 'Scheduled Date', search: 'Search Name or Email ID' },
} as const;
type FilteredType = keyof typeof fields;

const sorts = [
  { id: 'sortDateAsc', label: 'Sort Appointment Date Asc', sortBy: 'appointmentdate:asc' },
  { id: 'sortDateDesc', label: 'Sort Appointment Date Desc', sortBy: 'appointmentdate:desc' },
  { id: 'sortCreationDateAsc', label: 'Sort Creation Date Asc', sortBy: 'creationdate:asc' },
  { id: 'sortCreationDateDesc', label: 'Sort Creation Date Desc', sortBy: 'creationdate:desc' },
] as const;

const nothing: FilterChoice = { procedures: [], tags: [] };

/** Chooses the report and what it holds. Each report keeps its own filter as long as the page is open. */
@Component({
  selector: 'app-report-filter',
  imports: [FeatureFlagDirective, FilterDialogComponent, UiKitModule],
  templateUrl: './report-filter.html',
  styleUrl: './report-filter.css',
})
export class ReportFilterComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly reports = inject(ReportService);
  private readonly ovelReports = inject(OvelReportService);

  protected readonly types = reportTypes;
  protected readonly sorts = sorts;
  protected readonly statuses = SERVICE_REQUEST_STATUS_LIST;
  protected readonly customers = toSignal(this.ovelReports.userList$, { requireSync: true });

  protected readonly type = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => reportTypeOf(this.router.url)),
    ),
  );
  /** The controls of the open report; the audit log has none. */
  protected readonly fields = computed(() => {
    const type = this.type();
    return type && type in fields ? [{ type: type as FilteredType, ...fields[type as FilteredType] }] : [];
  });
  protected readonly isServiceRequestReport = computed(() => this.type() === 'Service Request Report');

  private readonly changes = signal<Partial<Record<ReportType, ServiceRequestReportFilterChange>>>({});
  protected readonly change = computed(() => this.changes()[this.type() ?? 'Audit Report'] ?? {});
  /** What stands in the field counts with the next change, whichever that is, and goes with the field. */
  private readonly typed = linkedSignal<ReportType | undefined, ReportFilterChange>({
    source: this.type,
    computation: () => ({}),
  });
  /** What the dialog has applied. */
  protected readonly applied = signal(nothing);
  protected readonly appliedFilterCount = computed(() => {
    const { procedures, tags } = this.applied();
    const count = [procedures, tags].filter(({ length }) => length).length;
    return count ? String(count) : undefined;
  });
  protected readonly isFilterOpen = signal(false);

  constructor() {
    // What an earlier visit has left belongs to fields that are empty again.
    this.reports.selectedFilter$.next(null);
    this.reports.selectedFilterSReqReport$.next(null);
    this.ovelReports.selectedFilter$.next(null);
  }

  protected routerNavigation(path: string): void {
    void this.router.navigate([path], { relativeTo: this.route });
  }

  protected dateFilter(dateRange: string): void {
    // A range of which only the first day has been picked is none yet.
    if (!dateRange || dateRange.includes('-')) this.publish({ dateRange });
  }

  protected enteredEmailIdOrName(searchEmail: string): void {
    this.typed.set({ searchEmail });
  }

  protected search(searchEmail: string): void {
    this.publish({ searchEmail });
  }

  protected clearSearch(): void {
    this.publish({ searchEmail: null });
  }

  protected statusFilterSelected(statusList: string): void {
    this.publish({ statusList });
  }

  protected sortByDate(sortBy: string): void {
    this.publish({ sortBy });
  }

  protected applyFilter(choice: FilterChoice): void {
    this.applied.set(choice);
    this.isFilterOpen.set(false);
    this.publish({
      proceduresList: choice.procedures.map(({ procedureId }) => procedureId).join(),
      tagList: choice.tags.map(({ id }) => id).join(),
    });
  }

  protected onDownloadFile(): void {
    if (this.type() === 'User Report') this.reports.downloadReport$.next();
    else if (this.type() === 'Preorders') this.ovelReports.downloadReport$.next();
    else if (this.isServiceRequestReport()) this.reports.downloadSerReqReport$.next();
  }

  protected isReportEmpty(): boolean {
    return (this.type() === 'Preorders' ? this.ovelReports : this.reports).getReportContentStatus();
  }

  private publish(part: ServiceRequestReportFilterChange): void {
    const type = this.type();
    if (!type) return;
    const change = { ...this.change(), ...this.typed(), ...part };
    this.typed.set({});
    this.changes.update((changes) => ({ ...changes, [type]: change }));
    if (type === 'User Report') this.reports.selectedFilter$.next(change);
    else if (type === 'Preorders') this.ovelReports.selectedFilter$.next(change);
    else this.reports.selectedFilterSReqReport$.next(change);
  }
}
