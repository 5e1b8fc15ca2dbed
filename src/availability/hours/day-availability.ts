import { Component, computed, inject, input, output } from '@angular/core';
import { ScreenMode } from '../../core/state/frame/screen-mode';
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
    @if (editor() === 'week' && week().isChanged() && screen.isDesktopView) {
      <vx-button class="on" label="Skip the other days" color="secondary" size="max-content" (click)="done.emit()" />
    }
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
      position: relative;
      display: grid;
      grid-template-columns: 10rem minmax(0, 1fr);
      gap: 0.5rem 1rem;
      padding-top: 1rem;
      border-top: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
    }
    vx-toggle {
      height: 2.5rem;
    }
    /* For the keyboard alone: fifty fields may follow. */
    .on {
      position: absolute;
      z-index: 1;
      top: 3.5rem;
    }
    .on:not(:focus) {
      opacity: 0;
      pointer-events: none;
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
  protected readonly screen = inject(ScreenMode);
  readonly week = input.required<WeekDraft>();
  readonly day = input.required<DayWiseConfiguration>();
  readonly label = input.required<string>();
  readonly toggleId = input.required<string>();
  /** The user wants to go on to the button that saves. */
  readonly done = output<void>();
  readonly editor = input.required<'week' | 'day'>();

  protected readonly timeSuffix = computed(() => this.editor() + (this.week().isAllDayTurnedOn() ? 'AllDay' : ''));
}
