import { Component, computed, input } from '@angular/core';
import { kitElements } from '../../kit/angular';
import { AvailabilityTimeRangeComponent } from './availability-time-range';
import { UnavailableDayComponent } from './unavailable-day';
import type { DayWiseConfiguration, WeekDraft } from './week-draft';

/** One day of an editor: whether it is on, and its times. */
@Component({
  selector: 'app-day-availability',
  imports: [kitElements, AvailabilityTimeRangeComponent, UnavailableDayComponent],
  template: `
    <vx-toggle
      #toggle
      [id]="toggleId()"
      [label]="label()"
      [active]="day().isAvailable"
      [disabled]="day().isAPastDate"
      (userChange)="week().toggleDay(day().date, $event)"
    />
    @if (day().isAvailable) {
      <app-availability-time-range
        [week]="week()"
        [detailedDayWiseConfiguration]="day()"
        [timeSuffix]="timeSuffix()"
        [isAllDayTurnedOn]="week().isAllDayTurnedOn()"
        (dayCleared)="toggle.focus()"
      />
    } @else {
      <app-unavailable-day />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 10rem minmax(0, 1fr);
      gap: 0.5rem 1rem;
      padding-top: 1rem;
      border-top: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
    }
    vx-toggle {
      height: 2.5rem;
    }

    @media (max-width: 767px) {
      :host {
        grid-template-columns: minmax(0, 1fr);
      }
      vx-toggle {
        height: auto;
      }
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class DayAvailabilityComponent {
  readonly week = input.required<WeekDraft>();
  readonly day = input.required<DayWiseConfiguration>();
  readonly label = input.required<string>();
  readonly toggleId = input.required<string>();
  readonly editor = input.required<'week' | 'day'>();

  protected readonly timeSuffix = computed(() => this.editor() + (this.week().isAllDayTurnedOn() ? 'AllDay' : ''));
}
