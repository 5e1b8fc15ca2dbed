import { Component, computed, inject, input } from '@angular/core';
import { CommonService } from '../../core/state/common-service';
import { TzService } from '../../core/time/tz-service';
import { ConvertTimeZonePipe } from '../../core/ui/pipes/convert-time-zone-pipe';
import { UiKitModule } from '../../kit/angular';
import { ReadFieldComponent } from './read-field';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

/** A date and a time of the appointment: their fields, and the moment of the request that they stand for. */
const pairs = {
  start: { date: 'startDate', time: 'startTime', moment: 'startDate', name: 'Start' },
  shiftStart: { date: 'shiftBasedStartDate', time: 'shiftBasedStartTime', moment: 'startDate', name: 'Start' },
  shiftEnd: { date: 'shiftBasedEndDate', time: 'shiftBasedEndTime', moment: 'endDate', name: 'End' },
} as const;

/** When a request takes place, by the clocks of the facility and, where they differ, of this device. */
@Component({
  selector: 'app-appointment-details-view-edit',
  imports: [ConvertTimeZonePipe, ReadFieldComponent, SectionFieldsComponent, UiKitModule],
  templateUrl: './appointment-details-view-edit.html',
  styleUrl: './appointment-details-view-edit.css',
})
export class AppointmentDetailsViewEditComponent extends SectionEditor {
  private readonly screen = inject(CommonService).screen;
  protected readonly tz = inject(TzService);

  /** Whether the appointment itself may be changed. */
  readonly editCrucialFields = input(false);
  readonly isInSameTimeZone = input(false);
  readonly timezoneMessage = input('');

  readonly section = 'appointmentDetail';
  readonly isAppointmentDetailsFormTouched = this.isTouched;

  protected readonly entry = computed(() => this.selectedRequest().formDataObj?.appointmentDetail);
  protected readonly isShift = computed(
    () => this.initialUserDetails().value().serviceRequestDurationType?.shiftBasedRequest ?? false,
  );
  protected readonly pairs = computed(() => (this.isShift() ? [pairs.shiftStart, pairs.shiftEnd] : [pairs.start]));
  protected readonly localPairs = computed(() =>
    this.selectedRequest().serviceRequestDurationType?.shiftBasedRequest
      ? [pairs.shiftStart, pairs.shiftEnd]
      : [pairs.start],
  );
  protected readonly facilityZone = computed(() => this.selectedRequest().facilityLocation?.timeZoneInfo);
  protected readonly deviceZone = Temporal.Now.timeZoneId();

  /** How many fields stand side by side. */
  protected addColums(): number {
    if (this.screen.isMobileView) return 1;
    return this.screen.isTabView || this.isRequesterDetailsEditable() ? 2 : 3;
  }
}
