import { Component, input } from '@angular/core';
import type { CalendarDateRange } from '../calendar-date-range';
import { CalendarHeaderComponent } from './calendar-header';
import type { CalendarProvider } from './calendar-provider';
import { CalendarViewComponent } from './calendar-view';

/** The schedules of the chosen specialists, with their heading. */
@Component({
  selector: 'app-calendar-container',
  imports: [CalendarHeaderComponent, CalendarViewComponent],
  template: `
    <app-calendar-header [calendarDates]="view.shownDates()" />
    <app-calendar-view #view [calendarDates]="calendarDates()" [selectedServReqList]="selectedServReqList()" />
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
  readonly selectedServReqList = input.required<readonly CalendarProvider[]>();
}
