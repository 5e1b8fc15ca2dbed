import { computed, inject, linkedSignal, type Signal } from '@angular/core';
import type { OrderForm, OrderFormSection } from '../../core/records/order-forms';
import type { LinkedProcedure } from '../../core/records/procedures';
import type { AppointmentDetailEntry } from '../../core/records/service-requests';
import { writeInstant } from '../../core/time/texts';
import { FieldMarks } from '../../core/ui/field-marks';
import { orderFormFieldId } from '../../order-forms/order-form-errors';
import type { SelectedCoordinate } from '../../maps/map-service';
import { OrderFormFieldControls } from '../../order-forms/order-form-field-controls';
import { type CatalogueField, ORDER_FORM_SECTIONS } from '../../order-forms/order-form-fields';
import { appointmentFields } from '../../order-forms/appointment-rules';
import {
  configuredValues,
  type EnteredRequest,
  type FieldValue,
  firstDurationType,
  newAppointment,
  NOTE_ID,
  type SectionValues,
} from './creation-record';
import type { ShownField } from './order-field';

/** What the user enters on an order form, and the faults in it. Another form begins anew. */
export class OrderEntry {
  private readonly marks = inject(FieldMarks);
  private readonly controls = inject(OrderFormFieldControls);
  /** Ids of the fields that hold what the user has typed, and whether the user has left them since. */
  private readonly typed = new Map<string, boolean>();

  readonly values = linkedSignal<SectionValues>(() => configuredValues(this.orderForm()));
  readonly appointments = linkedSignal<OrderForm | undefined, readonly AppointmentDetailEntry[]>({
    source: () => this.orderForm(),
    computation: () => [newAppointment()],
  });
  readonly durationType = linkedSignal(() => firstDurationType(this.orderForm()));
  readonly facilityLocation = linkedSignal(() => this.orderForm()?.facilityLocation);
  readonly procedures = linkedSignal<OrderForm | undefined, readonly LinkedProcedure[]>({
    source: () => this.orderForm(),
    computation: () => [],
  });

  /** The active sections with the fields that they show. */
  readonly sections = computed(() =>
    ORDER_FORM_SECTIONS.flatMap(({ key, name, fields }) => {
      const section = this.orderForm()?.sections[key];
      if (!section?.sectionConfig.isActive) return [];
      const shown = fields.filter((field) => this.isShown(field, section));
      return [{ key, name, fields: shown.map((field) => this.shownField(field, section)) }];
    }),
  );

  readonly isChanged = computed(() => {
    const orderForm = this.orderForm();
    if (!orderForm) return false;
    if (this.procedures().length) return true;
    const dates = appointmentFields(this.durationType().shiftBasedRequest);
    if (this.appointments().some((entry) => dates.some((field) => entry[field]))) return true;
    const given = configuredValues(orderForm);
    return this.sections().some(({ fields }) =>
      fields.some(({ field }) => String(this.value(field)) !== String(given[field.section]?.[field.key] ?? '')),
    );
  });

  constructor(
    private readonly orderForm: Signal<OrderForm | undefined>,
    private readonly dialCodes: Signal<readonly string[]>,
  ) {}

  value({ section, key }: CatalogueField): FieldValue {
    return this.values()[section]?.[key] ?? '';
  }

  enter(shown: ShownField, value: FieldValue): void {
    this.store(shown.field, value);
    this.typed.set(shown.id, this.typed.get(shown.id) ?? false);
    this.validateField(shown);
  }

  leave(shown: ShownField): void {
    if (!this.typed.has(shown.id)) return;
    this.typed.set(shown.id, true);
    if (this.breaksRule(shown)) this.validateField(shown);
  }

  /** The form's own map has reported where the facility is. */
  setFacility({ lat, long, address = '', timeZoneInfo }: SelectedCoordinate): void {
    const facility = this.facilityLocation();
    if (!facility) return;
    this.facilityLocation.set({
      ...facility,
      latitude: lat,
      longitude: long,
      address,
      lastTimeUpdatedLocation: writeInstant(Temporal.Now.instant()),
      timeZoneInfo: timeZoneInfo ?? facility.timeZoneInfo,
    });
    const id = orderFormFieldId('orderingFacility', 'address');
    this.values.update((values) =>
      values.orderingFacility ? { ...values, orderingFacility: { ...values.orderingFacility, address } } : values,
    );
    this.typed.delete(id);
    this.shownFields()
      .filter((shown) => shown.id === id)
      .forEach((shown) => this.validateField(shown));
  }

  /** Marks every fault; true when there is none. */
  validate(): boolean {
    const fields = this.shownFields();
    fields.forEach((shown) => this.validateField(shown));
    return !this.marks.any(fields.map(({ id }) => id));
  }

  entered(): EnteredRequest {
    return {
      orderForm: this.orderForm()!,
      durationType: this.durationType(),
      facilityLocation: this.facilityLocation()!,
      values: this.values(),
      appointments: this.appointments(),
    };
  }

  private shownFields(): ShownField[] {
    return this.sections().flatMap(({ fields }) => fields);
  }

  private isShown({ section, key, kind, duration }: CatalogueField, config: OrderFormSection): boolean {
    if (duration) return false;
    if (kind !== 'dialCode') return config[key]?.isActive ?? false;
    const decisive = section === 'patientInformation' ? config.countryCode : config.phoneNumber;
    return this.dialCodes().length > 0 && (decisive?.isActive ?? false);
  }

  private shownField(field: CatalogueField, section: OrderFormSection): ShownField {
    const { fieldName, isRequired = false, isEditable = true } = section[field.key] ?? {};
    return {
      id: field.section === 'appointmentDetail' ? NOTE_ID : orderFormFieldId(field.section, field.key),
      field,
      label: fieldName || field.label,
      isRequired,
      isEditable,
    };
  }

  private store({ section, key }: CatalogueField, value: FieldValue): void {
    this.values.update((values) => ({ ...values, [section]: { ...values[section], [key]: value } }));
  }

  private validateField(shown: ShownField): void {
    const isBlank = String(this.value(shown.field)).trim() === '';
    if (this.breaksRule(shown)) this.marks.mark(shown.id, shown.field.message ?? '');
    else if (shown.isRequired && isBlank) this.marks.mark(shown.id, 'This is a mandatory field');
    else this.marks.clear(shown.id);
  }

  /** Only what the user has typed is judged, and only once it is complete; the note already while it is typed. */
  private breaksRule({ id, field }: ShownField): boolean {
    const isLeft = this.typed.get(id);
    if (!field.rule || isLeft === undefined || (!isLeft && id !== NOTE_ID)) return false;
    const control = this.controls.create(field);
    control.setValue(String(this.value(field)));
    return control.invalid;
  }
}
