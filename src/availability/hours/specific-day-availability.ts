import { Component, computed, input } from '@angular/core';
import { readDate, write } from '../../core/time/texts';
import { kitElements } from '../../kit/angular';
import { DayAvailabilityComponent } from './day-availability';
import type { WeekDraft } from './week-draft';

/** The hours of a single day. */
@Component({
  selector: 'app-specific-day-availability',
  imports: [kitElements, DayAvailabilityComponent],
  templateUrl: './specific-day-availability.html',
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class SpecificDayAvailabilityComponent {
  readonly week = input.required<WeekDraft>();
  /** "YYYY/MM/DD" */
  readonly selectedDay = input.required<string>();

  protected readonly weekDayNumber = computed(() =>
    this.week()
      .detailedDayWiseConfiguration()
      .findIndex(({ date }) => date === this.selectedDay()),
  );
  protected readonly selectedDayConfiguration = computed(
    () => this.week().detailedDayWiseConfiguration()[this.weekDayNumber()],
  );
  protected readonly selectedDayRange = computed(() => write(readDate(this.selectedDay())!, 'MM/DD/YYYY'));
}
