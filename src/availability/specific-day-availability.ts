import { Component, computed, input } from '@angular/core';
import { readDate, write } from '../core/time/texts';
import { UiKitModule } from '../kit/angular';
import { AvailabilityTimeRangeComponent } from './availability-time-range';
import { UnavailableDayComponent } from './unavailable-day';
import type { WeekDraft } from './week-draft';

/** The hours of a single day. */
@Component({
  selector: 'app-specific-day-availability',
  imports: [UiKitModule, AvailabilityTimeRangeComponent, UnavailableDayComponent],
  templateUrl: './specific-day-availability.html',
  styleUrl: './day-editor.css',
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
