import { AppConstants } from '../core/records/app-constants';
import {
  ORDER_FORM_FIELD_KEYS,
  type OrderFormFieldKey,
  type OrderFormSectionKey,
  type ServiceRequestDurationType,
} from '../core/records/order-forms';
import { OrderFieldErrorMessages } from './order-field-error-messages';

/**
 * The catalogue of the fields of order forms and requests. A screen that shows such fields goes through
 * `ORDER_FORM_SECTIONS` (or takes one section by `orderFormSection`) and draws each field by its `kind`:
 *
 * - "text" and "notes" (several lines): `vx-input-text`
 * - "number": `vx-input-number` from 0 to `max`
 * - "choice": `vx-dropdown` with `options`
 * - "dialCode": `vx-dropdown` with the `dial_code` values of the country list, shown with the section's phone number
 * - "date", "time": the pickers of an appointment of the duration type `duration`
 *
 * `OrderFormFieldControls.create` makes the form control with the field's rule, `orderFormFieldId` the id of its element.
 * Whether a field is shown, required, prefilled or editable is told by the form's own `OrderFormField` of the same keys.
 */
export interface CatalogueSection {
  readonly key: OrderFormSectionKey;
  readonly name: string;
  /** In the order in which they are shown. */
  readonly fields: readonly CatalogueField[];
}

export interface CatalogueField extends FieldData {
  readonly section: OrderFormSectionKey;
  readonly key: OrderFormFieldKey;
}

interface FieldData {
  /** The custom fields 1 to 3 are labelled with the form's `fieldName` for them, where it has one. */
  readonly label: string;
  readonly kind: 'text' | 'notes' | 'number' | 'choice' | 'dialCode' | 'date' | 'time';
  /** Without a rule every value is valid. */
  readonly rule?: FieldRule;
  /** What is said about a value that breaks the rule. */
  readonly message?: string;
  /** What the order form designer and the details of a request say instead. */
  readonly editMessage?: string;
  /** The name under which a section keeps the field's form control. */
  readonly controlName?: string;
  readonly max?: number;
  readonly options?: readonly string[];
  readonly duration?: keyof ServiceRequestDurationType;
}

/** Holds for the whole value. An empty value keeps every rule. */
export interface FieldRule {
  readonly pattern: string | RegExp;
  readonly maxLength?: number;
}

const {
  InvalidAddress,
  InvalidCity,
  InvalidContactPersonName,
  InvalidDrivingLicense,
  InvalidEmail,
  InvalidFacilityName,
  InvalidHealthInsurance,
  InvalidLangauge,
  InvalidNationalIdCard,
  InvalidNotes,
  InvalidPatientId,
  InvalidPatientName,
  InvalidPhoneNumber,
  InvalidReferringPhysicianName,
} = OrderFieldErrorMessages.ErrorConstants;

const text = (label: string, message: string, pattern: string | RegExp, maxLength?: number): FieldData => ({
  label,
  kind: 'text',
  message,
  rule: { pattern, maxLength },
});
const personName = (label: string, message: string) =>
  text(label, message, AppConstants.FullNameRegex, AppConstants.FullNameLength);
const notes = (label: string): FieldData => ({
  label,
  kind: 'notes',
  message: InvalidNotes,
  editMessage: 'Please enter a valid notes',
  rule: { pattern: AppConstants.OrderForm_NotesRegex },
});

const address = text('Address', InvalidAddress, AppConstants.FullAddressRegex, AppConstants.FullAddressLength);
const city = text('City', InvalidCity, AppConstants.CityRegex);
const countryCode: FieldData = { label: 'Country Code', kind: 'dialCode' };
const phoneNumber = text(
  'Phone Number',
  InvalidPhoneNumber,
  AppConstants.ContactNumberRegex,
  AppConstants.ContactNumberLength,
);
const email = text('Email', InvalidEmail, AppConstants.EmailRegex, AppConstants.EmailLength);
const language = text('Language', InvalidLangauge, AppConstants.CityRegex);

const sectionNames: Record<OrderFormSectionKey, string> = {
  orderingFacility: 'Ordering Facility',
  appointmentDetail: 'Appointment Details',
  patientInformation: 'Patient Information',
  patientRequirements: 'Patient Requirements',
  specialistInformation: 'Specialist Information',
  customFields: 'Custom Fields',
};

const procedureBased = { duration: 'procedureBasedRequest' } as const;
const shiftBased = { duration: 'shiftBasedRequest' } as const;

// prettier-ignore
const fields: { [Key in OrderFormSectionKey]: Record<(typeof ORDER_FORM_FIELD_KEYS)[Key][number], FieldData> } = {
  orderingFacility: {
    facility: { ...text('Facility', InvalidFacilityName, AppConstants.OrderForm_FacilityRegex), controlName: 'OrderingFacility_FacilityFormControl' },
    address: { ...address, controlName: 'OrderingFacility_AddressFormControl' },
    city: { ...city, controlName: 'OrderingFacility_CityFormControl' },
    contactPerson: { ...personName('Contact Person', InvalidContactPersonName), controlName: 'OrderingFacility_ContactPersonFormControl' },
    countryCode,
    phoneNumber: { ...phoneNumber, controlName: 'OrderingFacility_PhoneNumberFormControl' },
    email: { ...email, controlName: 'OrderingFacility_EmailFormControl' },
    language: { ...language, controlName: 'OrderingFacility_LanguageFormControl' },
  },
  appointmentDetail: {
    startDate: { label: 'Start Date', kind: 'date', ...procedureBased },
    startTime: { label: 'Start Time', kind: 'time', ...procedureBased },
    shiftBasedStartDate: { label: 'Start Date', kind: 'date', ...shiftBased },
    shiftBasedStartTime: { label: 'Start Time', kind: 'time', ...shiftBased },
    shiftBasedEndDate: { label: 'End Date', kind: 'date', ...shiftBased },
    shiftBasedEndTime: { label: 'End Time', kind: 'time', ...shiftBased },
    additionalNotes: notes('Additional Notes'),
  },
  patientInformation: {
    patientName: { ...personName('Patient Name', InvalidPatientName), controlName: 'PatientInformation_PatientNameFormControl' },
    address: { ...address, controlName: 'PatientInformation_AddressFormControl' },
    city: { ...city, controlName: 'PatientInformation_CityFormControl' },
    age: { label: 'Age', kind: 'number', max: 150, controlName: 'PatientInformation_AgeFormControl' },
    weight: { label: 'Weight', kind: 'number', max: 200, controlName: 'PatientInformation_WeightFormControl' },
    gender: { label: 'Gender', kind: 'choice', options: ['Male', 'Female', 'Others'] },
    countryCode,
    phoneNumber: { ...phoneNumber, controlName: 'PatientInformation_PhoneNumberFormControl' },
    email: { ...email, controlName: 'PatientInformation_EmailFormControl' },
    language: { ...language, controlName: 'PatientInformation_LanguageFormControl' },
    patientID: { ...text('Patient ID', InvalidPatientId, AppConstants.OrderForm_PatientIdRegex), controlName: 'PatientInformation_PatientIDFormControl' },
  },
  patientRequirements: {
    drivingLicense: { ...text('Driving License', InvalidDrivingLicense, AppConstants.OrderForm_DrivingLicenseRegex), controlName: 'PatientRequirements_DrivingLicenseControl' },
    nationalIDCard: { ...text('National ID Card', InvalidNationalIdCard, AppConstants.OrderForm_NationalIDCardRegex), controlName: 'PatientRequirements_NationalIDCardControl' },
    healthInsurance: { ...text('Health Insurance', InvalidHealthInsurance, AppConstants.OrderForm_HealthInsuranceRegex), controlName: 'PatientRequirements_HealthInsuranceControl' },
  },
  specialistInformation: {
    referringPhysicianName: { ...personName('Referring Physician Name', InvalidReferringPhysicianName), controlName: 'SpecialistInformation_ReferringPhysicianNameFormControl' },
    address: { ...address, controlName: 'SpecialistInformation_AddressFormControl' },
    city: { ...city, controlName: 'SpecialistInformation_CityFormControl' },
    countryCode,
    phoneNumber: { ...phoneNumber, controlName: 'SpecialistInformation_PhoneNumberFormControl' },
    email: { ...email, controlName: 'SpecialistInformation_EmailFormControl' },
    specialistNotes: { ...notes('Specialist Notes'), controlName: 'SpecialistInformation_SpecialistNotes' },
  },
  customFields: {
    field1: { label: 'field1', kind: 'notes' },
    field2: { label: 'field2', kind: 'notes' },
    field3: { label: 'field3', kind: 'notes' },
    healthSpecialistMessaging: { label: 'Health Specialist Messaging', kind: 'notes' },
  },
};

export function orderFormSection(key: OrderFormSectionKey): CatalogueSection {
  const data: Partial<Record<OrderFormFieldKey, FieldData>> = fields[key];
  return {
    key,
    name: sectionNames[key],
    fields: ORDER_FORM_FIELD_KEYS[key].map((field) => ({ section: key, key: field, ...data[field]! })),
  };
}

/** In the order in which they are shown. */
export const ORDER_FORM_SECTIONS: readonly CatalogueSection[] = (
  Object.keys(ORDER_FORM_FIELD_KEYS) as OrderFormSectionKey[]
).map(orderFormSection);
