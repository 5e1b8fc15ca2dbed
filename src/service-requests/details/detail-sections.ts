import type { OrderFormFieldKey, OrderFormSectionKey } from '../../core/records/order-forms';
import type { CustomFieldValue, ServiceRequest } from '../../core/records/service-requests';

/** A field of a request's section, as the details show it. */
export interface DetailField {
  key: OrderFormFieldKey;
  label: string;
  /** The label while the field is only read, where it differs. */
  readonlyLabel?: string;
  kind?: 'text' | 'notes' | 'number' | 'choice';
  /** Shown when the user leaves the field with an invalid text. */
  message?: string;
  hasTooltip?: boolean;
  max?: number;
}

const long = { hasTooltip: true };

/** What each section shows, in this order. Date and time of an appointment are a matter of their own. */
export const detailFields: Readonly<Record<OrderFormSectionKey, readonly DetailField[]>> = {
  appointmentDetail: [
    {
      key: 'additionalNotes',
      label: 'Additional Notes',
      kind: 'notes',
      message: 'Please enter a valid notes',
      ...long,
    },
  ],
  orderingFacility: [
    { key: 'facility', label: 'Facility', message: 'Please enter a valid facility name', ...long },
    { key: 'address', label: 'Address', message: 'Please enter a valid address', ...long },
    { key: 'city', label: 'City', message: 'Please enter a valid city', ...long },
    { key: 'contactPerson', label: 'Contact Person', message: 'Please enter a valid contact person name', ...long },
    { key: 'countryCode', label: 'Country Code', kind: 'choice' },
    { key: 'phoneNumber', label: 'Phone Number', message: 'Please enter a valid phone number' },
    { key: 'email', label: 'Email', message: 'Please enter a valid email', ...long },
    { key: 'language', label: 'Language', message: 'Please enter a valid language', ...long },
  ],
  patientInformation: [
    { key: 'patientName', label: 'Patient Name', message: 'Please enter a valid patient name', ...long },
    { key: 'age', label: 'Age', kind: 'number', max: 150 },
    { key: 'weight', label: 'Weight', kind: 'number', max: 200 },
    { key: 'address', label: 'Address', message: 'Please enter a valid address', ...long },
    { key: 'city', label: 'City', message: 'Please enter a valid city', ...long },
    { key: 'gender', label: 'Gender', kind: 'choice' },
    { key: 'countryCode', label: 'Country Code', kind: 'choice' },
    { key: 'phoneNumber', label: 'Phone Number', message: 'Please enter a valid phone number' },
    { key: 'email', label: 'Email', message: 'Please enter a valid email', ...long },
    { key: 'language', label: 'Language', message: 'Please enter a valid language', ...long },
    {
      key: 'patientID',
      label: 'Patient ID',
      readonlyLabel: 'PatientID',
      message: 'Please enter a valid patient id',
      ...long,
    },
  ],
  patientRequirements: [
    { key: 'drivingLicense', label: 'Driving License', message: 'Please enter a valid driving license', ...long },
    { key: 'nationalIDCard', label: 'National ID Card', message: 'Please enter a valid national id card', ...long },
    { key: 'healthInsurance', label: 'Health Insurance', message: 'Please enter a valid health insurance', ...long },
  ],
  specialistInformation: [
    {
      key: 'referringPhysicianName',
      label: 'Referring Physician Name',
      message: 'Please enter a valid referring physician name',
      ...long,
    },
    { key: 'address', label: 'Address', message: 'Please enter a valid address', ...long },
    { key: 'city', label: 'City', message: 'Please enter a valid city', ...long },
    { key: 'countryCode', label: 'Country Code', kind: 'choice' },
    { key: 'phoneNumber', label: 'Phone Number' },
    { key: 'email', label: 'Email', message: 'Please enter a valid email', ...long },
    { key: 'specialistNotes', label: 'Specialist Notes', kind: 'notes', ...long },
  ],
  customFields: [
    { key: 'field1', label: '', kind: 'notes', ...long },
    { key: 'field2', label: '', kind: 'notes', ...long },
    { key: 'field3', label: '', kind: 'notes', ...long },
    { key: 'healthSpecialistMessaging', label: 'Health Specialist Messaging', kind: 'notes', ...long },
  ],
};

/** A custom field holds its text beside the label that the order form gave it. */
type Stored = string | number | CustomFieldValue | null | undefined;

function sectionOf(request: ServiceRequest, section: OrderFormSectionKey): Record<string, Stored> | undefined {
  return request.formDataObj?.[section] as Record<string, Stored> | undefined;
}

function isCustom(key: OrderFormFieldKey): boolean {
  return key === 'field1' || key === 'field2' || key === 'field3';
}

/** The text of a field. Nothing, 0 and a custom field without a record of its own are no value. */
export function fieldText(request: ServiceRequest, section: OrderFormSectionKey, key: OrderFormFieldKey): string {
  const stored = sectionOf(request, section)?.[key];
  const value = isCustom(key) ? (stored as CustomFieldValue | undefined)?.value : stored;
  return value ? String(value) : '';
}

/** The label of a custom field as it was when the request was made. */
export function customLabel(request: ServiceRequest, key: OrderFormFieldKey): string {
  return (sectionOf(request, 'customFields')?.[key] as CustomFieldValue | undefined)?.label ?? '';
}

/** Writes a text into a record that is being edited. */
export function setFieldText(
  request: ServiceRequest,
  section: OrderFormSectionKey,
  key: OrderFormFieldKey,
  text: string,
): void {
  const values = sectionOf(request, section);
  if (!values) return;
  if (!isCustom(key)) values[key] = text;
  else if (typeof values[key] === 'object' && values[key]) values[key].value = text;
  else values[key] = { value: text } as CustomFieldValue;
}
