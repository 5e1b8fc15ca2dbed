import { Component, computed, inject, input } from '@angular/core';
import type { TimeZoneInfo } from '../core/records/order-forms';
import type { AppointmentDetailEntry } from '../core/records/service-requests';
import { TzService } from '../core/ui/tz-service';
import { kitElements } from '../kit/angular';
import { clockNotes } from './appointment-clocks';

/** Stands below the dates and times of an appointment that is being entered, and says the day in words, and in which time zone they are. */
@Component({
  selector: 'app-entered-times',
  imports: [kitElements],
  template: `
    <vx-text>{{ tz.displayLocalTimezone() }}</vx-text>
    <div aria-live="polite" aria-atomic="true">
      @for (note of notes(); track $index) {
        <vx-text>{{ note }}</vx-text>
      }
    </div>
  `,
})
export class EnteredTimesComponent {
  protected readonly tz = inject(TzService);

  /** One for each shift. An appointment that lasts as long as its procedures has only the first. */
  readonly entries = input.required<readonly Partial<AppointmentDetailEntry>[]>();
  readonly isShift = input(false);
  readonly facilityZone = input<TimeZoneInfo | null>();

  protected readonly notes = computed(() => {
    const entries = this.isShift() ? this.entries() : this.entries().slice(0, 1);
    return entries.flatMap((entry, index) =>
      clockNotes(entry, this.isShift(), this.facilityZone()?.id).map((note) =>
        entries.length > 1 ? `Shift ${index + 1}: ${note}` : note,
      ),
    );
  });
}
