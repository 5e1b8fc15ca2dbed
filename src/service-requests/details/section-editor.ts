import { computed, Directive, effect, inject, input, signal } from '@angular/core';
import { Validators } from '@angular/forms';
import type { OrderFormFieldKey, OrderFormSectionKey } from '../../core/records/order-forms';
import type { ServiceRequest } from '../../core/records/service-requests';
import type { RecordDraft } from '../../core/state/record-draft';
import type { CountryList } from '../../core/state/utils-service';
import { FieldMarks } from '../../core/ui/field-marks';
import {
  isOrderFormFieldRequired,
  orderFormFieldId,
  setOrderFormFieldError,
} from '../../order-forms/order-form-errors';
import { OrdersViewEditCheck } from '../../order-forms/orders-view-edit-check';
import { type OrderFormControl, OrderFormFieldControls } from '../../order-forms/order-form-field-controls';
import { type CatalogueField, orderFormSection } from '../../order-forms/order-form-fields';
import { fieldLabel, fieldText, setFieldText } from './field-values';

/**
 * One section of a request's details. Which fields show is decided by the stored request, so that a field which the user
 * empties stays; what they hold and whether they may be changed, by the draft.
 */
@Directive()
export abstract class SectionEditor {
  private readonly check = inject(OrdersViewEditCheck);
  protected readonly marks = inject(FieldMarks);
  private readonly formControlsService = inject(OrderFormFieldControls);

  /** The request as it is stored. */
  readonly selectedRequest = input.required<ServiceRequest>();
  /** The working copy. A new one begins another edit, its own changes do not. */
  readonly initialUserDetails = input.required<RecordDraft<ServiceRequest>>();
  readonly isRequesterDetailsEditable = input(false);
  readonly countryList = input<CountryList>();

  abstract readonly section: OrderFormSectionKey;
  readonly fields = computed<readonly CatalogueField[]>(() => orderFormSection(this.section).fields);
  private readonly controls = new Map<CatalogueField, OrderFormControl>();

  /** Whether the user has changed anything here; the page takes it back. */
  protected readonly isTouched = signal(false);

  protected readonly request = computed(() => this.initialUserDetails().value());
  readonly config = computed(() => this.request().orderFormDetails?.configFormDataObj?.[this.section]);
  readonly dialCodes = computed(() => (this.countryList()?.[0] ?? []).map(({ dial_code }) => dial_code));

  constructor() {
    // Another draft, and what a map reports, change fields that are on the page already.
    effect(() => {
      const request = this.request();
      for (const [field, control] of this.controls) {
        const text = fieldText(request, field);
        if (text !== (control.value ?? '')) control.setValue(text, { emitEvent: false });
      }
    });
  }

  // What shows

  storedText(field: CatalogueField): string {
    return fieldText(this.selectedRequest(), field);
  }

  text(field: CatalogueField): string {
    return fieldText(this.request(), field);
  }

  label(field: CatalogueField, _mode: 'read' | 'edit'): string {
    return fieldLabel(this.selectedRequest(), field) ?? field.label;
  }

  hint(_field: CatalogueField): string | undefined {
    return undefined;
  }

  /** How many characters can be typed. */
  maxLength(_field: CatalogueField): number | undefined {
    return undefined;
  }

  isFormFieldDisplayedInReadOnlyMode(key: OrderFormFieldKey): boolean {
    return this.check.isFormFieldDisplayedInReadOnlyMode(this.isRequesterDetailsEditable(), this.config(), key);
  }

  isFieldMandatory({ section, key }: CatalogueField): boolean {
    return isOrderFormFieldRequired(this.request(), section, key);
  }

  /** Whether the field is shown for reading, for editing or not at all. */
  modeOf(field: CatalogueField): 'read' | 'edit' | null {
    if (!this.storedText(field)) return null;
    return this.isFormFieldDisplayedInReadOnlyMode(field.key) ? 'read' : 'edit';
  }

  // Editing

  control(field: CatalogueField): OrderFormControl {
    const known = this.controls.get(field);
    if (known) return known;
    const control = this.createControl(field);
    control.setValue(this.text(field));
    this.controls.set(field, control);
    return control;
  }

  /** A number that the request has cannot be taken away. */
  protected createControl(field: CatalogueField): OrderFormControl {
    const control = this.formControlsService.create(field);
    if (field.kind === 'number') control.addValidators(Validators.required);
    return control;
  }

  /** The user has changed a field. */
  change(field: CatalogueField, text: string): void {
    const isChoice = field.kind === 'choice' || field.kind === 'dialCode';
    // Nothing chosen is no other choice.
    if (isChoice && !text) return;
    this.initialUserDetails().edit((request) => this.write(request, field, text));
    this.isFormFieldTouched();
    if (!isChoice) this.validateField(text, field);
  }

  protected write(request: ServiceRequest, field: CatalogueField, text: string): void {
    setFieldText(request, field, text);
  }

  private validateField(text: string, field: CatalogueField): void {
    setOrderFormFieldError(this.request(), text, field.section, field.key, this.control(field), this.marks);
  }

  /** Texts that were stored before their rule existed are marked when the user has been there. */
  leave(field: CatalogueField): void {
    const id = orderFormFieldId(field.section, field.key);
    const message = field.editMessage ?? field.message;
    if (message && this.control(field).invalid && !this.marks.message(id)) this.marks.mark(id, message);
  }

  isFormFieldTouched(): void {
    this.isTouched.set(true);
  }
}
