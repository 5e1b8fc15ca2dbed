import { computed, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, map, type Observable, skip } from 'rxjs';
import { getErrorMessage } from '../../core/clients/error-message';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { withFormData } from '../../core/records/form-data';
import {
  SERVICE_REQUEST_STATUS_LIST,
  statusCountKey,
  type StatusFilterText,
  statusQueryText,
} from '../../core/records/service-request-status';
import type { ServiceRequest, ServiceRequestListResult } from '../../core/records/service-requests';
import { CommonService } from '../../core/state/common-service';
import { LatestList } from '../../core/state/latest-list';
import { PageDataState } from '../../core/ui/page-data-state';
import { appointmentRange } from '../../core/time/date-range';

export interface RequestListOptions {
  read: (filter: ServiceRequestFilter, isCountRequired: boolean) => Observable<ServiceRequestListResult>;
  /** What the list begins with. */
  filter: Partial<ServiceRequestFilter>;
  /** Whether the selected request holds edits that a new list would throw away. */
  hasChanges: () => boolean;
  /** Takes the failure of a search or a filter. The rows stay; without it they go and the page shows an error. */
  onFailedLoad?: (error: unknown) => void;
}

/**
 * The list behind a page of service requests: what it asks for, the rows, the selected one, and when it is read again.
 * Made by the page, it ends with it.
 */
export class RequestListStore {
  private readonly requests = inject(ServiceRequestService);
  private readonly common = inject(CommonService);

  private readonly asked = signal<ServiceRequestFilter>(new ServiceRequestFilter());
  readonly filter = this.asked.asReadonly();
  private readonly list = new LatestList<ServiceRequest, ServiceRequestFilter>({
    query: () => this.asked(),
    id: ({ id }) => id,
    read: (filter, { kind, token, size }) =>
      this.options.read({ ...filter, continuationToken: token, maxItemCount: size }, kind !== 'next').pipe(
        map(({ data, token }) => ({
          rows: data?.serviceRequestList ?? [],
          counts: data?.statusWiseCountCount,
          token,
        })),
      ),
  });
  /** With their texts read, which is done once for each: a poll brings nearly all of them unchanged. */
  private readonly read = new WeakMap<ServiceRequest, ServiceRequest>();
  readonly rows = computed(() =>
    this.list.rows().map((request) => {
      if (!this.read.has(request)) this.read.set(request, withFormData(request));
      return this.read.get(request)!;
    }),
  );

  readonly pageDataState = new PageDataState();
  private readonly shown = signal<'loading' | 'rows' | 'error'>('loading');
  readonly isLoading = computed(() => this.shown() === 'loading');
  readonly hasRows = computed(() => this.shown() === 'rows');

  private readonly selectedId = signal<string | undefined>(undefined);
  readonly selected = computed(() => this.rows().find(({ id }) => id === this.selectedId()));

  /** The user's choice. Polling rests beside it while a request is being edited. */
  private readonly isAutoSyncOn = signal(true);
  readonly isEditing = signal(false);
  readonly isPolling = computed(() => this.isAutoSyncOn() && !this.isEditing());
  private readonly paused = new BehaviorSubject(false);
  private isReloadDue = false;

  /** What waits for the answer whether edits may be lost. */
  private readonly waiting = signal<(() => void) | null>(null);
  readonly isAsking = computed(() => this.waiting() !== null);
  /** Counts the refused changes: the controls that the user has set then have to be drawn as they were. */
  readonly refusals = signal(0);

  readonly chosenStatuses = computed(() => {
    const chosen = this.asked().statusList.map(statusQueryText);
    return SERVICE_REQUEST_STATUS_LIST.filter((text) => chosen.includes(statusQueryText(text)));
  });
  readonly total = computed(() => {
    const chosen = this.chosenStatuses();
    const counted: readonly StatusFilterText[] = chosen.length ? chosen : SERVICE_REQUEST_STATUS_LIST;
    return counted.reduce((sum, text) => sum + this.count(text), 0);
  });

  constructor(private readonly options: RequestListOptions) {
    this.asked.update((filter) => ({ ...filter, ...options.filter }));
    // Whatever a former page has left there, nothing is being edited yet.
    this.requests.isEditModeFlag$.next(false);
    this.requests.isEditModeFlag$.pipe(takeUntilDestroyed()).subscribe((isEditing) => this.setEditing(isEditing));
    this.requests.setEmittedSelectedRequest.pipe(takeUntilDestroyed()).subscribe((request) => this.select(request));
    this.requests.setEmittedScrollValue$.pipe(skip(1), takeUntilDestroyed()).subscribe(() => this.list.more());
    this.common.serviceRequestNotificationCloseFlag$.pipe(skip(1), takeUntilDestroyed()).subscribe(() => this.reload());

    this.list.answered$.subscribe(({ kind }) => {
      if (kind === 'next') return;
      if (kind === 'first' || !this.selected()) this.selectedId.set(this.rows()[0]?.id);
      this.show('rows');
    });
    this.list.failed$.subscribe(({ ask, error }) => this.fail(ask.kind, error));
    this.list.poll(this.paused);
  }

  count(status: StatusFilterText): number {
    return this.list.counts()[statusCountKey(status) ?? ''] ?? 0;
  }

  /** Changes the query and reads the list anew, once edits that this would lose are given up. */
  change(change: Partial<ServiceRequestFilter>): void {
    this.ask(() => {
      this.asked.update((filter) => ({ ...filter, ...change }));
      this.load();
    });
  }

  changeDates(text: string): void {
    this.change({ dateRangePicker: text, ...appointmentRange(text) });
  }

  /** Takes the chosen texts of the status filter, joined by commas. */
  changeStatuses(texts: string): void {
    this.change({ statusList: texts ? texts.split(',').map(statusQueryText) : [] });
  }

  /** Does what would lose edits, at once or after the user's "Ok". */
  ask(step: () => void): void {
    if (this.options.hasChanges()) this.waiting.set(step);
    else step();
  }

  answer(isLosing: boolean): void {
    const step = this.waiting();
    this.waiting.set(null);
    if (isLosing) step?.();
    else this.refusals.update((count) => count + 1);
  }

  /** Reads the first page of the query in force. */
  load(): void {
    this.isReloadDue = false;
    this.show('loading');
    this.list.load();
  }

  /** Reads the list anew, after the edit that is under way. */
  reload(): void {
    this.isReloadDue = this.isEditing();
    if (!this.isReloadDue) this.load();
  }

  /** Forgets the rows, which belong to another list from now on. */
  clear(): void {
    this.list.clear();
  }

  setAutoSync(isOn: boolean): void {
    this.isAutoSyncOn.set(isOn);
    this.paused.next(!this.isPolling());
  }

  private setEditing(isEditing: boolean): void {
    this.isEditing.set(isEditing);
    this.paused.next(!this.isPolling());
    if (!isEditing && this.isReloadDue) this.reload();
  }

  private select(request: ServiceRequest): void {
    this.selectedId.set(request.id);
    const listed = untracked(this.selected);
    // A request that was just saved is newer than its row. Whoever sends it may go on changing it.
    const text = JSON.stringify(request);
    if (listed && JSON.stringify(listed) !== text) this.list.replace(JSON.parse(text) as ServiceRequest);
  }

  private fail(kind: 'first' | 'next' | 'poll', error: unknown): void {
    console.error(getErrorMessage(error));
    if (kind === 'next') return;
    if (kind === 'first' && this.options.onFailedLoad) {
      this.show('rows');
      this.options.onFailedLoad(error);
      return;
    }
    this.selectedId.set(undefined);
    if (kind === 'first') this.list.clear();
    this.show('error');
  }

  private show(shown: 'loading' | 'rows' | 'error'): void {
    this.shown.set(shown);
    if (shown === 'loading') this.pageDataState.setPageIsLoading();
    else if (shown === 'rows') this.pageDataState.setPageLoadSuccess();
    else this.pageDataState.setPageLoadError();
  }
}
