import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, map, Subject, switchMap } from 'rxjs';
import { AvailabilityCalendarComponent } from '../availability/availability-calendar';
import { CalendarComponent } from '../availability/calendar';
import type { CalendarDateRange } from '../availability/calendar-date-range';
import { CalendarLegendComponent } from '../availability/calendar-legend';
import { AvailabilityService } from '../core/clients/availability-service';
import { ServiceRequestFilter } from '../core/clients/service-request-filter';
import { ServiceRequestService } from '../core/clients/service-request-service';
import type { AvailabilityDates, AvailabilitySlot } from '../core/records/availability';
import type { ServiceRequest } from '../core/records/service-requests';
import { StoredState } from '../core/state/stored-state';
import { LatestList } from '../core/state/latest-list';
import { ScreenMode } from '../core/state/screen-mode';
import { utcToLocalDateString } from '../core/time/appointment-times';
import { CalendarService } from '../core/time/calendar-service';
import { ComponentWrapperComponent } from '../core/ui/component-wrapper';
import { PageDataState } from '../core/ui/page-data-state';
import { GetDateStringPipe } from '../core/ui/pipes/get-date-string-pipe';
import { UiKitModule } from '../kit/angular';
import { requestsWithin } from './appointments-range';
import { type AppliedFilter, PhoneFilterComponent } from './phone-filter';
import { RequestSearchComponent } from './request-search';
import { listRequesters } from './requesters';
import { ServiceRequestCardListComponent } from './service-request-card-list';

/** A specialist's appointments of a day, a week or a month; on phones also by the hour. */
@Component({
  selector: 'app-appointments',
  imports: [
    NgTemplateOutlet,
    UiKitModule,
    AvailabilityCalendarComponent,
    CalendarComponent,
    CalendarLegendComponent,
    ComponentWrapperComponent,
    GetDateStringPipe,
    PhoneFilterComponent,
    RequestSearchComponent,
    ServiceRequestCardListComponent,
  ],
  templateUrl: './appointments.html',
  styleUrl: './appointments.css',
})
export class AppointmentsComponent implements OnInit {
  private readonly requests = inject(ServiceRequestService);
  private readonly availability = inject(AvailabilityService);
  private readonly calendarService = inject(CalendarService);
  private readonly stored = inject(StoredState);
  private readonly injector = inject(Injector);
  private readonly dropDown = viewChild<ElementRef<HTMLElement>>('dropDown');
  private readonly calendarIcon = viewChild<unknown, ElementRef<HTMLElement>>('calendarIcon', { read: ElementRef });

  private loggedInUserID = '';
  private readonly restarts = new Subject<void>();
  private readonly filterObj: ServiceRequestFilter = Object.assign(new ServiceRequestFilter(), {
    maxItemCount: -1,
    selectedTagList: '',
    sortBy: 'appointmentdate:asc',
  } satisfies Partial<ServiceRequestFilter>);
  /** Every assigned request of the days that the calendar shows. */
  private readonly allAssignedServiceRequest = new LatestList({
    query: () => this.filterObj,
    read: (filter) =>
      this.requests
        .getFilteredServiceRequestOfHealthSpecialist(this.loggedInUserID, filter)
        .pipe(map(({ data }) => ({ rows: data ?? [] }))),
    id: ({ id }: ServiceRequest) => id,
  });

  protected readonly screen = inject(ScreenMode);
  protected readonly viewport = document.documentElement;
  protected readonly pageDataState = new PageDataState();
  protected readonly filterCriteria = signal<CalendarDateRange>({ startDate: new Date() });
  protected readonly filteredServiceRequests = computed(() =>
    requestsWithin(this.filterCriteria(), this.allAssignedServiceRequest.rows()),
  );
  protected readonly requesterList = computed(() => listRequesters(this.filteredServiceRequests()));
  protected readonly availabilityDates = signal<AvailabilityDates | undefined>(undefined);
  protected readonly sortBy = signal<ServiceRequestFilter['sortBy']>(null);
  protected readonly searchText = signal('');
  protected readonly isFilterOpen = signal(false);
  protected readonly appliedFilterCount = signal<string | undefined>(undefined);
  protected readonly loaderFlag = signal(true);
  protected readonly isCalendarOpen = signal(false);
  /** Or else the hours of one day. */
  protected readonly isCardViewEnabled = signal(true);
  protected readonly isPaneCollapsed = signal(false);
  protected readonly isMonthsTabSelected = signal(false);
  /** "month" until the calendar has told which month the tab has chosen. */
  private tabType = '';

  constructor() {
    const list = this.allAssignedServiceRequest;
    this.restarts
      .pipe(
        switchMap(() => this.stored.get('loggedInUserObj')),
        takeUntilDestroyed(),
      )
      .subscribe((user) => {
        this.loggedInUserID = user?.id ?? '';
        list.poll();
      });
    list.answered$
      .pipe(
        switchMap(() => {
          this.pageDataState.setPageLoadSuccess();
          this.loaderFlag.set(false);
          return this.getDatesForColorCoding();
        }),
        takeUntilDestroyed(),
      )
      .subscribe((dates) => {
        this.pageDataState.setPageLoadSuccess();
        this.availabilityDates.set(dates);
      });
    list.failed$.pipe(takeUntilDestroyed()).subscribe(({ error }) => {
      console.error(error);
      this.pageDataState.setPageLoadError();
      this.loaderFlag.set(false);
    });
  }

  async ngOnInit(): Promise<void> {
    await this.stored.get('loggedInUserObj');
    // The calendar may have begun with a week, and yet it shows today.
    this.filterCriteria.set({ startDate: new Date() });
  }

  protected onCalendarDates({ startDate, endDate }: CalendarDateRange): void {
    this.filterObj.startDate = startDate.toISOString();
    this.filterObj.endDate = endDate?.toISOString();
    this.getFilteredData();
  }

  protected datesEmittedFromCalendar(range: CalendarDateRange): void {
    this.filterCriteria.set(range);
    this.isLegendsVisible('');
  }

  /** Months have no legend, from the choice of their tab until something else is chosen. */
  protected isLegendsVisible(kind: '' | 'week' | 'month'): void {
    this.isMonthsTabSelected.set(kind === 'month' || this.tabType === 'month');
    this.tabType = kind === 'month' ? kind : '';
  }

  /** Opens and closes the calendar of the phone, and takes the keyboard along. */
  protected toggleCalenderState(): void {
    this.isCalendarOpen.update((isOpen) => !isOpen);
    const target = this.isCalendarOpen() ? this.dropDown : this.calendarIcon;
    afterNextRender(() => target()?.nativeElement.focus(), { injector: this.injector });
  }

  protected getFilteredData(): void {
    this.restarts.next();
  }

  protected selectedrequester(text: string): void {
    this.loaderFlag.set(true);
    this.searchText.set(text);
    this.filterObj.searchText = text;
    this.getFilteredData();
  }

  protected applyFilter({ count, ...picked }: AppliedFilter): void {
    this.appliedFilterCount.set(count);
    Object.assign(this.filterObj, picked);
    this.getFilteredData();
  }

  protected sortByAppointmentDate(direction: 'asc' | 'desc'): void {
    this.filterObj.sortBy = `appointmentdate:${direction}`;
    this.sortBy.set(this.filterObj.sortBy);
    this.getFilteredData();
  }

  protected toggleCardView(): void {
    this.isCardViewEnabled.update((isEnabled) => !isEnabled);
    // Either way the calendar is to go on with the chosen day.
    this.calendarService.isDayView.next(true);
  }

  private getDatesForColorCoding() {
    return this.availability.getDatesForColorCoding(this.loggedInUserID).pipe(
      map(({ data }) => ({
        availableDates: localSlots(data?.availableDates),
        unAvailableDates: localSlots(data?.unAvailableDates),
        occupiedDates: localSlots(data?.occupiedDates),
      })),
      catchError((error: unknown) => {
        console.error(error);
        this.pageDataState.setPageLoadError();
        return EMPTY;
      }),
    );
  }
}

function localSlots(slots: AvailabilitySlot[] | null | undefined): AvailabilitySlot[] {
  return (slots ?? []).map(({ startDateWithTime, endDateWithTime }) => ({
    startDateWithTime: utcToLocalDateString(startDateWithTime),
    endDateWithTime: utcToLocalDateString(endDateWithTime),
  }));
}
