import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { catchError, concatMap, EMPTY, finalize, type Observable, switchMap, tap } from 'rxjs';
import { generalMessage } from '../../core/clients/error-message';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { write } from '../../core/time/texts';
import { nextTurn } from '../../core/ui/directives/next-turn';
import { kitElements } from '../../kit/angular';
import { type CalendarDateRange, dayOf } from '../calendar-date-range';
import { CalendarDayViewComponent } from '../calendar-day-view';
import { firstHourOf, morning } from '../hour-grid';
import type { CalendarProvider } from './calendar-provider';
import { MasterCalendar } from './master-calendar';
import { CalendarWeekViewComponent } from './calendar-week-view';
import { type Schedules, SpecialistSchedules } from './specialist-schedules';
import { buildRail } from './time-zone-rail';

/** The chosen specialists side by side, by the hour, with the hours of other zones at the left. */
@Component({
  selector: 'app-calendar-view',
  imports: [kitElements, CalendarDayViewComponent, CalendarWeekViewComponent],
  templateUrl: './calendar-view.html',
  styleUrl: './calendar-view.css',
})
export class CalendarViewComponent {
  private readonly master = inject(MasterCalendar);
  private readonly schedules = inject(SpecialistSchedules);
  private readonly notices = inject(VxuiNotificationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly closeIcons = viewChildren<unknown, ElementRef<HTMLElement>>('close', { read: ElementRef });

  readonly calendarDates = input.required<CalendarDateRange>();
  /** IANA names of the zones whose hours show beside the grid. */
  readonly timeZones = input.required<readonly string[]>();

  protected readonly specialists = this.master.specialists;
  /** What the grid shows. After a change of the dates, it stays until the new schedules have been read. */
  private readonly shown = signal<{ dates: CalendarDateRange; schedules: Schedules }>({
    dates: { startDate: new Date() },
    schedules: new Map(),
  });
  /** The dates of the columns. The heading takes them from here, so that both always match. */
  readonly shownDates = computed(() => this.shown().dates);
  protected readonly isReading = signal(false);
  protected readonly timeZonesList = computed(() => {
    const { startDate, endDate } = this.shown().dates;
    return this.timeZones().map((zone) => buildRail(zone, dayOf(startDate), endDate && 7));
  });
  protected readonly isDayView = computed(() => !this.shown().dates.endDate);
  protected readonly columns = computed(() => {
    const { schedules } = this.shown();
    const names = new Map(this.specialists().map(({ id, name }) => [id, name]));
    return this.master.order().flatMap((id) => {
      const schedule = schedules.get(id);
      return schedule === undefined ? [] : [{ id, name: names.get(id) ?? '', schedule }];
    });
  });
  private readonly hasColumns = computed(() => this.columns().length > 0);
  protected readonly generalMessage = generalMessage;
  protected readonly write = write;

  constructor() {
    const chosen$ = toObservable(this.specialists);
    toObservable(this.calendarDates)
      .pipe(
        switchMap((dates) => this.follow(chosen$, dates)),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Other dates open at their first appointment; another specialist beside them leaves the grid where it is.
    afterRenderEffect(() => {
      this.shownDates();
      if (!this.hasColumns()) return;
      const days = untracked(this.columns).flatMap(({ schedule }) => schedule?.schedule ?? []);
      this.scroller().nativeElement.scrollTop = (firstHourOf(days) ?? morning) * 60;
    });
  }

  protected closeProviderGrid(id: string, index: number): void {
    this.master.remove(id);
    nextTurn(this.destroyRef, () => (this.closeIcons()[index] ?? this.closeIcons().at(-1))?.nativeElement.focus());
  }

  /** Reads all chosen specialists for the dates, and then those who are added. Columns that cannot be read say so. */
  private follow(chosen$: Observable<readonly CalendarProvider[]>, dates: CalendarDateRange): Observable<unknown> {
    let schedules: Schedules = new Map();
    return chosen$.pipe(
      concatMap((chosen) => {
        schedules = new Map([...schedules].filter(([id]) => chosen.some((provider) => provider.id === id)));
        const missing = chosen.filter(({ id }) => !schedules.get(id));
        if (!missing.length) {
          this.shown.set({ dates, schedules });
          return EMPTY;
        }
        this.isReading.set(true);
        return this.schedules.read(missing, dates).pipe(
          tap((read) => {
            schedules = new Map([...schedules, ...read]);
            this.shown.set({ dates, schedules });
          }),
          catchError((error: unknown) => {
            console.error(error);
            this.notices.showErrorNotification(generalMessage);
            schedules = new Map([...schedules, ...missing.map(({ id }) => [id, null] as const)]);
            this.shown.set({ dates, schedules });
            return EMPTY;
          }),
          finalize(() => this.isReading.set(false)),
        );
      }),
    );
  }
}
