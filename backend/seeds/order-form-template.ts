import {
  ORDER_FORM_FIELD_KEYS,
  type OrderFormField,
  type OrderFormFieldKey,
  type OrderFormSection,
  type OrderFormSectionKey,
  type OrderFormSections,
} from '../../src/core/records/order-forms.ts';

const sectionNames: Record<OrderFormSectionKey, string> = {
  orderingFacility: 'Ordering Facility',
  appointmentDetail: 'Appointment Details',
  patientInformation: 'Patient Information',
  patientRequirements: 'Patient Requirements',
  specialistInformation: 'Specialist Information',
  customFields: 'Custom Fields',
};

/** Labels that cannot be derived from the key. */
const fieldNames: Partial<Record<OrderFormFieldKey, string>> = {
  shiftBasedStartDate: 'Start Date',
  shiftBasedStartTime: 'Start Time',
  shiftBasedEndDate: 'End Date',
  shiftBasedEndTime: 'End Time',
  nationalIDCard: 'National ID Card',
  patientID: 'Patient ID',
};

function field(section: OrderFormSectionKey, key: OrderFormFieldKey): OrderFormField {
  const words = key.replace(/([A-Z]|\d)/g, ' $1');
  const name = fieldNames[key] ?? words.charAt(0).toUpperCase() + words.slice(1);
  const isFixed = section === 'appointmentDetail' && key !== 'additionalNotes';
  const isPlace = section === 'orderingFacility' && (key === 'facility' || key === 'address');
  const isActive = ['orderingFacility', 'appointmentDetail', 'patientInformation'].includes(section);
  return {
    name,
    ...(key.startsWith('field') ? { fieldName: name } : {}),
    isActive,
    isRequired: isFixed || isPlace,
    isPrefilled: isPlace,
    isEditable: isActive,
    isMandatory: isFixed,
  };
}

function section(key: OrderFormSectionKey): OrderFormSection {
  const keys: readonly OrderFormFieldKey[] = ORDER_FORM_FIELD_KEYS[key];
  const fields = keys.map((each) => [each, field(key, each)] as const);
  const isActive = fields.some(([, { isActive }]) => isActive);
  return {
    sectionConfig: { name: sectionNames[key], isActive, isRequired: key === 'appointmentDetail' },
    ...Object.fromEntries(fields),
  };
}

/** The sections with which a new order form begins. */
export function orderFormTemplate(): OrderFormSections {
  const keys = Object.keys(ORDER_FORM_FIELD_KEYS) as OrderFormSectionKey[];
  return Object.fromEntries(keys.map((key) => [key, section(key)]));
}
