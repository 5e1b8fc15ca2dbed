import { afterRenderEffect, Component, computed, inject, input, untracked } from '@angular/core';
import type { ServiceRequestDurationType } from '../../core/records/order-forms';
import { CommonService } from '../../core/state/common-service';
import {
  type AppointmentField,
  checkAppointment,
  EDIT_POLICY,
  shiftLength,
  showAppointmentCheck,
} from '../../order-forms/appointment-rules';
import { appointmentTexts } from '../../core/time/appointment-times';
import { TzService } from '../../core/time/tz-service';
import { FieldDirective } from '../../core/ui/field-marks';
import { orderFormFieldId } from '../../order-forms/order-form-errors';
import { ConvertTimeZonePipe } from '../../core/ui/pipes/convert-time-zone-pipe';
import { SetValueInTimePickerPipe } from '../../core/ui/pipes/set-value-in-time-picker-pipe';
import { UiKitModule } from '../../kit/angular';
import { orderFormSection } from '../../order-forms/order-form-fields';
import { ServiceRequestDurationTypeSelectionComponent } from '../creation/service-request-duration-type-selection';
import { ReadFieldComponent } from '../../core/ui/read-field';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

/** A date and a time that belong together: their fields, and the moment of the request that they stand for. */
const procedureBased = [{ date: 'startDate', time: 'startTime', moment: 'startDate', name: 'Start' }] as const;
const shiftBased = [
  { date: 'shiftBasedStartDate', time: 'shiftBasedStartTime', moment: 'startDate', name: 'Start' },
  { date: 'shiftBasedEndDate', time: 'shiftBasedEndTime', moment: 'endDate', name: 'End' },
] as const;

/**
 * When a request takes place. Read, it is told by the clocks of the facility and, where they differ, of this device;
 * edited, it is entered by those of this device.
 */
@Component({
  selector: 'app-appointment-details-view-edit',
  imports: [
    ConvertTimeZonePipe,
    FieldDirective,
    ReadFieldComponent,
    SectionFieldsComponent,
    ServiceRequestDurationTypeSelectionComponent,
    SetValueInTimePickerPipe,
    UiKitModule,
  ],
  templateUrl: './appointment-details-view-edit.html',
  styleUrl: './appointment-details-view-edit.css',
})
export class AppointmentDetailsViewEditComponent extends SectionEditor {
  private readonly screen = inject(CommonService).screen;
  protected readonly tz = inject(TzService);

  readonly isInSameTimeZone = input(false);
  readonly timezoneMessage = input('');

  readonly section = 'appointmentDetail';
  override readonly fields = computed(() =>
    orderFormSection(this.section).fields.filter(({ key }) => key === 'additionalNotes'),
  );
  readonly isAppointmentDetailsFormTouched = this.isTouched;

  protected readonly storedEntry = computed(() => this.selectedRequest().formDataObj?.appointmentDetail);
  protected readonly entry = computed(() => this.request().formDataObj?.appointmentDetail ?? {});
  protected readonly isShift = computed(() => this.request().serviceRequestDurationType?.shiftBasedRequest ?? false);
  protected readonly pairs = computed(() => (this.isShift() ? shiftBased : procedureBased));
  protected readonly localPairs = computed(() =>
    this.selectedRequest().serviceRequestDurationType?.shiftBasedRequest ? shiftBased : procedureBased,
  );
  protected readonly shiftLength = computed(() => shiftLength(this.entry()));

  protected readonly allowedTypes = computed(() => this.selectedRequest().orderFormConfig.serviceRequestDurationType);
  protected readonly facilityZone = computed(() => this.selectedRequest().facilityLocation?.timeZoneInfo);
  protected readonly deviceZone = Temporal.Now.timeZoneId();

  constructor() {
    super();
    // What is wrong from the start shows as soon as it can be mended.
    afterRenderEffect(() => {
      this.initialUserDetails();
      const fields = this.editCrucialFields() ? this.pairs().flatMap(({ date, time }) => [date, time]) : [];
      untracked(() => fields.forEach((field) => this.dateTimeValidation(field)));
    });
  }

  /** Whether the appointment can be saved. A shift that may not be changed is nobody's fault here. */
  isValid(): boolean {
    return !this.editCrucialFields() || !this.isShift() || !this.shiftLength().message;
  }

  protected id(field: AppointmentField): string {
    return orderFormFieldId(this.section, field);
  }

  /** How many fields stand side by side. */
  protected addColums(): number {
    if (this.screen.isMobileView) return 1;
    return this.screen.isTabView || this.isRequesterDetailsEditable() ? 2 : 3;
  }

  /** Where the order form allows both types, the other one begins with the appointment as it is stored. */
  protected changeServiceRequestDurationType(type: ServiceRequestDurationType): void {
    const { startDate, endDate } = this.selectedRequest();
    const [from, to] = [appointmentTexts(startDate), appointmentTexts(endDate)];
    this.initialUserDetails().edit((request) => {
      request.serviceRequestDurationType = type;
      const entry = request.formDataObj?.appointmentDetail;
      const allowed = this.allowedTypes();
      if (!entry || !allowed?.procedureBasedRequest || !allowed.shiftBasedRequest) return;
      Object.assign(entry, {
        startDate: from.date,
        startTime: from.time,
        shiftBasedStartDate: from.date,
        shiftBasedStartTime: from.time,
        shiftBasedEndDate: to.date,
        shiftBasedEndTime: to.time,
      });
    });
    this.isFormFieldTouched();
  }

  protected setDateOrTime(field: AppointmentField, text: string): void {
    this.initialUserDetails().edit(({ formDataObj }) => {
      if (formDataObj?.appointmentDetail) formDataObj.appointmentDetail[field] = text;
    });
    this.isFormFieldTouched();
    this.dateTimeValidation(field);
  }

  protected dateTimeValidation(field: AppointmentField): void {
    const isRequired = this.config()?.[field]?.isRequired ?? false;
    const change = { entry: this.entry(), field, isRequired, isShift: this.isShift() };
    showAppointmentCheck(checkAppointment(change, EDIT_POLICY), this.marks, (field) => this.id(field));
  }
}
