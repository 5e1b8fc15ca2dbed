import { computed, Directive, inject, input, signal } from '@angular/core';
import type { OrderFormFieldKey, OrderFormSectionKey } from '../../core/records/order-forms';
import type { ServiceRequest } from '../../core/records/service-requests';
import type { RecordDraft } from '../../core/state/record-draft';
import type { CountryList } from '../../core/state/utils-service';
import { OrdersViewEditCheck } from '../../core/ui/orders-view-edit-check';
import { customLabel, type DetailField, detailFields, fieldText } from './detail-sections';

/**
 * One section of a request's details. Which fields show is decided by the stored request, so that a field which the user
 * empties stays; what they hold and whether they may be changed, by the draft.
 */
@Directive()
export abstract class SectionEditor {
  private readonly check = inject(OrdersViewEditCheck);

  /** The request as it is stored. */
  readonly selectedRequest = input.required<ServiceRequest>();
  /** The working copy; another draft begins a new edit. */
  readonly initialUserDetails = input.required<RecordDraft<ServiceRequest>>();
  readonly isRequesterDetailsEditable = input(false);
  readonly countryList = input<CountryList>();

  abstract readonly section: OrderFormSectionKey;

  /** Whether the user has changed anything here; the page takes it back. */
  protected readonly isTouched = signal(false);

  get fields(): readonly DetailField[] {
    return detailFields[this.section];
  }

  readonly config = computed(
    () => this.initialUserDetails().value().orderFormDetails?.configFormDataObj?.[this.section],
  );

  isFormFieldTouched(): void {
    this.isTouched.set(true);
  }

  isFormFieldDisplayedInReadOnlyMode(key: OrderFormFieldKey): boolean {
    return this.check.isFormFieldDisplayedInReadOnlyMode(this.isRequesterDetailsEditable(), this.config(), key);
  }

  storedText(key: OrderFormFieldKey): string {
    return fieldText(this.selectedRequest(), this.section, key);
  }

  /** Whether the field shows at all. */
  isShown(key: OrderFormFieldKey): boolean {
    return this.storedText(key) !== '';
  }

  label(field: DetailField, isReadonly: boolean): string {
    return (isReadonly && field.readonlyLabel) || field.label || customLabel(this.selectedRequest(), field.key);
  }
}
