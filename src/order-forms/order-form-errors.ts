import type { AbstractControl } from '@angular/forms';
import {
  fieldsOf,
  type OrderFormField,
  type OrderFormFieldKey,
  type OrderFormSectionKey,
  type OrderFormSections,
} from '../core/records/order-forms';
import type { ServiceRequest } from '../core/records/service-requests';
import type { FieldMarks } from '../core/ui/field-marks';

/** The id of the element that edits a field, which is also the key of its mark. */
export function orderFormFieldId(sectionKey: OrderFormSectionKey, fieldKey: OrderFormFieldKey): string {
  return `${sectionKey}_${fieldKey}`;
}

function fieldOf(
  request: ServiceRequest,
  sectionKey: OrderFormSectionKey,
  fieldKey: OrderFormFieldKey,
): OrderFormField | null | undefined {
  return request.orderFormDetails?.configFormDataObj?.[sectionKey]?.[fieldKey];
}

/** Whether no field on the page is marked that belongs to an active section. */
export function areActiveSectionsValid(
  configFormData: OrderFormSections | null | undefined,
  marks: Pick<FieldMarks, 'any'>,
): boolean {
  const keys = Object.entries(configFormData ?? {}).flatMap(([sectionKey, section]) =>
    section?.sectionConfig?.isActive
      ? fieldsOf(section).map(([fieldKey]) => orderFormFieldId(sectionKey as OrderFormSectionKey, fieldKey))
      : [],
  );
  return !marks.any(keys);
}

export function isOrderFormFieldRequired(
  request: ServiceRequest,
  sectionKey: OrderFormSectionKey,
  fieldKey: OrderFormFieldKey,
): boolean {
  return fieldOf(request, sectionKey, fieldKey)?.isRequired ?? false;
}

/** Marks a field or clears its mark. A field that the requester may not edit keeps what it has. */
export function setOrderFormFieldError(
  request: ServiceRequest,
  value: unknown,
  sectionKey: OrderFormSectionKey,
  fieldKey: OrderFormFieldKey,
  control: AbstractControl | null | undefined,
  marks: Pick<FieldMarks, 'mark' | 'clear'>,
): void {
  const field = fieldOf(request, sectionKey, fieldKey);
  if (!field?.isEditable) return;
  const id = orderFormFieldId(sectionKey, fieldKey);
  if (field.isRequired && typeof value === 'string' && !value.trim()) marks.mark(id, 'This is a mandatory field');
  else if (control?.errors) marks.mark(id, 'Please enter valid input');
  else marks.clear(id);
}

export function clearOrderFormFieldError(
  sectionKey: OrderFormSectionKey,
  fieldKey: OrderFormFieldKey,
  marks: Pick<FieldMarks, 'clear'>,
): void {
  marks.clear(orderFormFieldId(sectionKey, fieldKey));
}
