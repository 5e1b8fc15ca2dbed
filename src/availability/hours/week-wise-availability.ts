import { Component, computed, input, output } from '@angular/core';
import { daysOf } from '../../core/records/stored-week';
import { readDate, write } from '../../core/time/texts';
import { kitElements } from '../../kit/angular';
import { DayAvailabilityComponent } from './day-availability';
import type { DayWiseConfiguration, WeekDraft } from './week-draft';

const weekdays = 'Monday Tuesday Wednesday Thursday Friday Saturday Sunday'.split(' ');

/** The hours of each day of a week. */
@Component({
  selector: 'app-week-wise-availability',
  imports: [kitElements, DayAvailabilityComponent],
  templateUrl: './week-wise-availability.html',
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class WeekWiseAvailabilityComponent {
  readonly week = input.required<WeekDraft>();
  readonly done = output<void>();
  /** The key of the week. */
  readonly selectedWeek = input.required<string>();

  protected readonly selectedWeekRange = computed(() => {
    const days = daysOf(this.selectedWeek());
    return days ? [days[0]!, days[6]!].map((day) => write(day, 'MM/DD/YYYY')).join('-') : '';
  });
  protected readonly hasEditableDay = computed(() =>
    this.week()
      .detailedDayWiseConfiguration()
      .some(({ isAvailable, isAPastDate }) => isAvailable && !isAPastDate),
  );

  protected nameOf({ date }: DayWiseConfiguration): string {
    return weekdays[readDate(date)!.dayOfWeek - 1]!;
  }
}
