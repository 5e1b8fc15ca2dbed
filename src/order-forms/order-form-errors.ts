import {
  fieldsOf,
  type OrderFormFieldKey,
  type OrderFormSectionKey,
  type OrderFormSections,
} from '../core/records/order-forms';
import type { FieldMarks } from '../core/ui/field-marks';

/** The id of the element that edits a field, which is also the key of its mark. */
export function orderFormFieldId(sectionKey: OrderFormSectionKey, fieldKey: OrderFormFieldKey): string {
  return `${sectionKey}_${fieldKey}`;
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
