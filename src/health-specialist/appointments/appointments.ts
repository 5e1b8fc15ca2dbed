import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, computed, ElementRef, inject, Injector, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, map, switchMap } from 'rxjs';
import { AvailabilityCalendarComponent } from '../../availability/availability-calendar';
import { CalendarComponent } from '../../availability/calendar';
import type { CalendarDateRange } from '../../availability/calendar-date-range';
import { CalendarLegendComponent } from '../../availability/calendar-legend';
import { AvailabilityService } from '../../core/clients/availability-service';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { AvailabilityDates, AvailabilitySlot } from '../../core/records/availability';
import type { ServiceRequest } from '../../core/records/service-requests';
import { StoredState } from '../../core/state/stored/stored-state';
import { ListPage } from '../../core/state/lists/list-page';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { utcToLocalDateString } from '../../core/time/appointment-times';
import { ComponentWrapperComponent } from '../../core/ui/component-wrapper';
import { GetDateStringPipe } from '../../core/ui/pipes/get-date-string-pipe';
import { Restrictions, RestrictionsComponent } from '../../core/ui/restrictions';
import { kitElements } from '../../kit/angular';
import { requestsWithin } from './appointments-range';
import type { FilterChoice } from '../../filters/filter-dialog';
import { pickedCount, pickedFilter, requestRestrictions } from '../../filters/request-restrictions';
import { PhoneFilterComponent } from '../phone-filter';
import { RequestSearchComponent } from '../requests/request-search';
import { listRequesters } from '../requests/requesters';
import { ServiceRequestCardListComponent } from './service-request-card-list';

const dateString = new GetDateStringPipe();

/** A specialist's appointments of a day, a week or a month; on phones also by the hour. */
@Component({
  selector: 'app-appointments',
  imports: [
    NgTemplateOutlet,
    kitElements,
    AvailabilityCalendarComponent,
    CalendarComponent,
    CalendarLegendComponent,
    ComponentWrapperComponent,
    GetDateStringPipe,
    PhoneFilterComponent,
    RestrictionsComponent,
    RequestSearchComponent,
    ServiceRequestCardListComponent,
  ],
  templateUrl: './appointments.html',
  styleUrl: './appointments.css',
  providers: [Restrictions],
})
export class AppointmentsComponent {
  private readonly requests = inject(ServiceRequestService);
  private readonly availability = inject(AvailabilityService);
  private readonly notices = inject(VxuiNotificationService);
  private readonly injector = inject(Injector);
  private readonly calendar = viewChild(CalendarComponent);
  private readonly dropDown = viewChild<ElementRef<HTMLElement>>('dropDown');
  private readonly calendarIcon = viewChild<unknown, ElementRef<HTMLElement>>('calendarIcon', { read: ElementRef });

  private readonly userId = inject(StoredState).user()?.id ?? '';
  /** Whether the calendar has reported which days it shows. Nothing is read before that. */
  private readonly hasDays = signal(false);
  /** All assigned requests of the days that the calendar shows. */
  private readonly list = new ListPage<ServiceRequest, ServiceRequestFilter>({
    start: {
      ...new ServiceRequestFilter(),
      maxItemCount: -1,
      selectedTagList: '',
      sortBy: 'appointmentdate:asc',
    },
    read: (filter) =>
      this.requests
        .getFilteredServiceRequestOfHealthSpecialist(this.userId, filter)
        .pipe(map(({ data }) => ({ rows: data ?? [] }))),
    id: ({ id }) => id,
    polls: true,
    isPaused: computed(() => !this.hasDays()),
    onRefused: (error) => this.notices.showErrorNotification(error),
  });

  protected readonly screen = inject(ScreenMode);
  protected readonly viewport = document.documentElement;
  /** "ready" from the first answer on, so that calendar and search stay while other cards load. */
  protected readonly state = computed(() => (this.list.isLoaded() ? 'ready' : this.list.state()));
  protected readonly isLoading = computed(() => this.list.state() === 'loading');
  protected readonly filterCriteria = signal<CalendarDateRange>({ startDate: new Date() });
  protected readonly filteredServiceRequests = computed(() => requestsWithin(this.filterCriteria(), this.list.rows()));
  protected readonly requesterList = computed(() => listRequesters(this.filteredServiceRequests()));
  protected readonly availabilityDates = signal<AvailabilityDates | undefined>(undefined);
  protected readonly sortBy = signal<ServiceRequestFilter['sortBy']>(null);
  protected readonly searchText = computed(() => this.list.query().searchText ?? '');
  protected readonly isFilterOpen = signal(false);
  protected readonly filter = this.list.query;
  protected readonly appliedFilterCount = computed(() => pickedCount(this.filter()));
  protected readonly isCalendarOpen = signal(false);
  /** Whether phones show cards, or else the hours of one day. */
  protected readonly isCardViewEnabled = signal(true);
  protected readonly hasSearch = computed(() => this.screen.isMobileView && this.isCardViewEnabled());
  protected readonly isPaneCollapsed = signal(false);
  protected readonly isMonthsTabSelected = signal(false);
  /** "month" from the choice of the month tab until the calendar reports the dates of that month. */
  private tabType = '';

  constructor() {
    inject(Restrictions).follow(
      computed(() => [
        // The calendar shows the days in every layout.
        { name: 'Days', text: dateString.transform(this.filterCriteria()), isField: true, lift: () => {} },
        ...requestRestrictions(this.filter(), this.hasSearch() ? ['Search'] : [], (change) => this.list.change(change)),
      ]),
    );
    // The availability may have changed as well: read it again after each answer.
    this.list.answered$
      .pipe(
        switchMap(() => this.getDatesForColorCoding()),
        takeUntilDestroyed(),
      )
      .subscribe((dates) => this.availabilityDates.set(dates));
  }

  protected onCalendarDates({ startDate, endDate }: CalendarDateRange): void {
    const days = { startDate: startDate.toISOString(), endDate: endDate?.toISOString() };
    const before = this.list.query();
    // The calendar reports its first days twice.
    if (this.hasDays() && before.startDate === days.startDate && before.endDate === days.endDate) return;
    this.hasDays.set(true);
    this.list.change(days);
  }

  protected datesEmittedFromCalendar(range: CalendarDateRange): void {
    this.filterCriteria.set(range);
    this.isLegendsVisible('');
  }

  /**
   * Hides the legend for months. The calendar reports the dates of a month right after its tab was chosen, and this one
   * report must not bring the legend back.
   */
  protected isLegendsVisible(kind: '' | 'week' | 'month'): void {
    this.isMonthsTabSelected.set(kind === 'month' || this.tabType === 'month');
    this.tabType = kind === 'month' ? kind : '';
  }

  /** Opens or closes the calendar on a phone, and moves the focus into it or back. */
  protected toggleCalendarState(): void {
    this.isCalendarOpen.update((isOpen) => !isOpen);
    const target = this.isCalendarOpen() ? this.dropDown : this.calendarIcon;
    afterNextRender(() => target()?.nativeElement.focus(), { injector: this.injector });
  }

  protected refresh(): void {
    this.list.reload();
  }

  protected searchRequester(searchText: string): void {
    this.list.change({ searchText });
  }

  protected applyFilter(picked: FilterChoice): void {
    this.list.change(pickedFilter(picked));
  }

  protected sortByAppointmentDate(direction: 'asc' | 'desc'): void {
    this.sortBy.set(`appointmentdate:${direction}`);
    this.list.change({ sortBy: this.sortBy() });
  }

  protected toggleCardView(): void {
    this.isCardViewEnabled.update((isEnabled) => !isEnabled);
    // Both views start with the day that is selected in the calendar.
    this.calendar()?.showDays();
  }

  private getDatesForColorCoding() {
    return this.availability.getDatesForColorCoding(this.userId).pipe(
      map(({ data }) => ({
        availableDates: localSlots(data?.availableDates),
        unAvailableDates: localSlots(data?.unAvailableDates),
        occupiedDates: localSlots(data?.occupiedDates),
      })),
      catchError((error: unknown) => {
        console.error(error);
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
