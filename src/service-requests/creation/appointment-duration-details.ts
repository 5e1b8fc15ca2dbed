import { Component, computed, inject, input, model } from '@angular/core';
import type { OrderForm, ServiceRequestDurationType } from '../../core/records/order-forms';
import type { AppointmentDetailEntry } from '../../core/records/service-requests';
import {
  type AppointmentCheck,
  type AppointmentField,
  appointmentFields,
  calendarStart,
  checkAppointment,
  checkWholeAppointment,
  shiftLength,
  showAppointmentCheck,
} from '../../order-forms/appointment-rules';
import { ServerClock } from '../../core/session/server-clock';
import { KeepsPlaceDirective } from '../../core/ui/directives/keeps-place-directive';
import { EntryKeys } from '../../core/ui/entry-keys';
import { FieldDirective, FieldMarks } from '../../core/ui/field-marks';
import { SetValueInTimePickerPipe } from '../../core/ui/pipes/set-value-in-time-picker-pipe';
import { kitElements } from '../../kit/angular';
import { orderFormSection } from '../../order-forms/order-form-fields';
import { newAppointment } from './creation-record';
import { ServiceRequestDurationTypeSelectionComponent } from './service-request-duration-type-selection';

const catalogue = orderFormSection('appointmentDetail').fields;
const MAX_SHIFTS = 5;

function fieldId(field: AppointmentField | 'shiftDuration', entry: number): string {
  return `appointmentDetail_${field}_${entry}`;
}

/** When a new request takes place: one start, or up to five shifts. */
@Component({
  selector: 'app-appointment-duration-details',
  hostDirectives: [KeepsPlaceDirective],
  imports: [FieldDirective, ServiceRequestDurationTypeSelectionComponent, SetValueInTimePickerPipe, kitElements],
  templateUrl: './appointment-duration-details.html',
  styleUrl: './appointment-duration-details.css',
})
export class AppointmentDurationDetailsComponent {
  private readonly marks = inject(FieldMarks);
  private readonly clock = inject(ServerClock);

  readonly selectedOrderForm = input.required<OrderForm>();
  readonly selectedServiceRequestDurationType = model.required<ServiceRequestDurationType>();
  /** One entry for each shift. A request that lasts as long as its procedures uses only the first. */
  readonly appointmentDetailsArray = model.required<readonly AppointmentDetailEntry[]>();

  private readonly keys = new EntryKeys();
  protected readonly isShift = computed(() => this.selectedServiceRequestDurationType().shiftBasedRequest);
  protected readonly isFull = computed(() => this.appointmentDetailsArray().length >= MAX_SHIFTS);
  protected readonly appointments = computed(() => {
    const entries = this.appointmentDetailsArray();
    if (!this.isShift())
      return entries.slice(0, 1).map((entry) => ({ key: this.keys.at(0), entry, length: undefined }));
    return entries.map((entry, index) => {
      const isEmpty = appointmentFields(true).every((field) => !entry[field]);
      return { key: this.keys.at(index), entry, length: isEmpty ? undefined : shiftLength(entry) };
    });
  });
  /**
   * The fields that the order form shows for the chosen duration type. Those of a shift stand below "From" and "To".
   */
  protected readonly rows = computed(() => {
    const chosen = appointmentFields(this.isShift()).filter((field) => this.config(field)?.isActive);
    const fields = catalogue.flatMap(({ key, label, kind }) => {
      const field = chosen.find((each) => each === key);
      return field ? [{ key: field, label, isTime: kind === 'time' }] : [];
    });
    if (!this.isShift()) return [{ heading: '', fields }];
    const isEnd = ({ key }: { key: AppointmentField }) => key === 'shiftBasedEndDate' || key === 'shiftBasedEndTime';
    return [
      { heading: 'From', fields: fields.filter((field) => !isEnd(field)) },
      { heading: 'To', fields: fields.filter(isEnd) },
    ];
  });

  protected readonly fieldId = fieldId;
  protected readonly calendarStart = calendarStart;

  addShiftValue(): void {
    if (!this.isFull()) this.appointmentDetailsArray.update((entries) => [...entries, newAppointment()]);
  }

  deleteShiftValue(index: number): void {
    this.marks.removeEntry(index);
    if (this.appointmentDetailsArray().length > 1) this.keys.remove(index);
    this.appointmentDetailsArray.update((entries) => {
      if (entries.length > 1) return entries.filter((_, other) => other !== index);
      const emptied = Object.fromEntries(appointmentFields(true).map((field) => [field, '']));
      return entries.map((entry) => ({ ...entry, ...emptied }));
    });
  }

  /** Stores a chosen date or time, and checks the appointment again. */
  protected change(field: AppointmentField, value: string, index: number): void {
    this.appointmentDetailsArray.update((entries) =>
      entries.map((entry, other) => (other === index ? { ...entry, [field]: value } : entry)),
    );
    const entry = this.appointmentDetailsArray()[index]!;
    const isRequired = this.isRequired(field);
    const change = { entry, field, isRequired, isShift: this.isShift() };
    this.show(checkAppointment(change, this.clock.now()), entry, index);
  }

  /** Time fields give "09:30:AM", but the services expect seconds: "09:30:00:AM". */
  protected changeTime(field: AppointmentField, value: string, index: number): void {
    const [hours = '', minutes = '', amPm = ''] = value.split(':');
    this.change(field, value && `${hours}:${minutes}:00:${amPm}`, index);
  }

  /** Marks all faults of the appointments in use. A start that was valid when it was entered may have passed by now. */
  validate(): void {
    this.appointments().forEach(({ entry }, index) =>
      this.show(
        checkWholeAppointment(entry, this.isShift(), (field) => this.isRequired(field), this.clock.now()),
        entry,
        index,
      ),
    );
  }

  /** Whether a date or a time is marked. */
  hasFaults(): boolean {
    const fields = this.rows().flatMap((row) => row.fields);
    return this.marks.any(this.appointments().flatMap((_, index) => fields.map(({ key }) => fieldId(key, index))));
  }

  /** Whether a shift is too short or too long. */
  checkForShiftDurationErrors(): boolean {
    return this.marks.any(this.appointments().map((_, index) => fieldId('shiftDuration', index)));
  }

  private show(check: AppointmentCheck, entry: AppointmentDetailEntry, index: number): void {
    showAppointmentCheck(check, this.marks, (field) => fieldId(field, index));
    if (!this.isShift()) return;
    const { message } = shiftLength(entry);
    if (message) this.marks.mark(fieldId('shiftDuration', index), message);
    else this.marks.clear(fieldId('shiftDuration', index));
  }

  private config(field: AppointmentField) {
    return this.selectedOrderForm().sections.appointmentDetail?.[field];
  }

  private isRequired(field: AppointmentField): boolean {
    const config = this.config(field);
    return Boolean(config?.isActive && config.isRequired);
  }
}
