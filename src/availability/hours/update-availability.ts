import { Component, computed, inject, input, output, untracked } from '@angular/core';
import { Today } from '../../core/time/today';
import { kitElements } from '../../kit/angular';
import { AvailabilityMessages } from './availability-messages';
import { AvailabilityTimeZoneComponent } from './availability-time-zone';
import { SpecificDayAvailabilityComponent } from './specific-day-availability';
import { type OpenedWeek, WeekDraft } from './week-draft';
import { WeekWiseAvailabilityComponent } from './week-wise-availability';

/**
 * The editor of a week, or of one of its days. It starts anew for another week or day, and when switching between the
 * two.
 */
@Component({
  selector: 'app-update-availability',
  imports: [
    kitElements,
    AvailabilityTimeZoneComponent,
    SpecificDayAvailabilityComponent,
    WeekWiseAvailabilityComponent,
  ],
  template: `
    @if (isFirstDay()) {
      <div class="notice">
        <vx-icon icon="warning" size="s" />
        <vx-text size="body-1" color="secondary">{{ firstDayDisclaimer }}</vx-text>
      </div>
    }
    <app-availability-time-zone
      [availabilityTimeZoneForTheSelectedWeek]="draft().openedTimeZone"
      [availabilityDateSelected]="isWeekWiseUpdate() ? weekWiseAvailability().week : selectedDay()"
      [isTimeZoneToBeDisabled]="isTimeZoneToBeDisabled()"
      (timeZoneChanged)="draft().selectedTimeZone.set($event)"
    />
    @if (isWeekWiseUpdate()) {
      <app-week-wise-availability [week]="draft()" [selectedWeek]="weekWiseAvailability().week" (done)="done.emit()" />
    } @else {
      <app-specific-day-availability [week]="draft()" [selectedDay]="selectedDay()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      align-content: start;
      gap: 1rem;
    }
    .notice {
      display: flex;
      gap: 0.5rem;
      align-items: flex-start;
    }
  `,
})
export class UpdateAvailabilityComponent {
  private readonly today = inject(Today);
  readonly weekWiseAvailability = input.required<OpenedWeek>();
  /** An edit of that week to continue with. */
  readonly enteredWeek = input<OpenedWeek>();
  readonly isWeekWiseUpdate = input(true);
  /** "YYYY/MM/DD", for the editor of a single day. */
  readonly selectedDay = input('');

  /** The user wants to go on to the button that saves. */
  readonly done = output<void>();

  readonly draft = computed(() => {
    const [week, day] = [this.weekWiseAvailability(), this.isWeekWiseUpdate() ? undefined : this.selectedDay()];
    const entered = this.enteredWeek();
    // Untracked, because changes in the draft must not create a new one.
    return untracked(() => new WeekDraft(week, day, entered, this.today.date));
  });
  private readonly isStored = computed(() => Boolean(this.weekWiseAvailability().availabilityTimeZone));
  /** A single day cannot change the zone of a week that has one. */
  protected readonly isTimeZoneToBeDisabled = computed(() => !this.isWeekWiseUpdate() && this.isStored());
  /** Whether a save takes the offers of the other days away: they are open for them until the week is stored. */
  protected readonly isFirstDay = computed(() => !this.isWeekWiseUpdate() && !this.isStored());
  protected readonly firstDayDisclaimer = AvailabilityMessages.Disclaimer.FirstDayDisclaimer;
}
