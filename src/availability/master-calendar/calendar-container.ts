import { Component, input, output } from '@angular/core';
import type { CalendarDateRange } from '../calendar-date-range';
import { CalendarHeaderComponent } from './calendar-header';
import { CalendarViewComponent } from './calendar-view';

/** The schedules of the chosen specialists, with their heading. */
@Component({
  selector: 'app-calendar-container',
  imports: [CalendarHeaderComponent, CalendarViewComponent],
  template: `
    <app-calendar-header
      [calendarDates]="view.shownDates()"
      [isDayView]="!calendarDates().endDate"
      (viewChosen)="viewChosen.emit($event)"
    />
    <app-calendar-view #view [calendarDates]="calendarDates()" [timeZones]="timeZones()" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template: auto minmax(0, 1fr) / minmax(0, 1fr);
      gap: 1rem;
    }
  `,
})
export class CalendarContainerComponent {
  readonly calendarDates = input.required<CalendarDateRange>();
  /** IANA names. */
  readonly timeZones = input.required<readonly string[]>();
  readonly viewChosen = output<'day' | 'week'>();
}
