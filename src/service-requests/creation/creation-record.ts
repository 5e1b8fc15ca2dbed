import {
  fieldsOf,
  type FacilityLocation,
  type OrderForm,
  type OrderFormFieldKey,
  type OrderFormSectionKey,
  type OrderFormSections,
  type ServiceRequestDurationType,
} from '../../core/records/order-forms';
import type { AppointmentDetailEntry, ServiceRequestCreateRecord } from '../../core/records/service-requests';
import { dialledNumber } from '../../core/records/telephone-number';
import type { UserRecord } from '../../core/records/users';

/**
 * The entered texts by section. Dates and times of the appointments are kept separately, their common note is here.
 */
export type SectionValues = Partial<Record<OrderFormSectionKey, Partial<Record<OrderFormFieldKey, string>>>>;

export interface EnteredRequest {
  orderForm: OrderForm;
  durationType: ServiceRequestDurationType;
  /** The form's own place, or the one that was picked on its map. */
  facilityLocation: FacilityLocation;
  values: SectionValues;
  appointments: readonly AppointmentDetailEntry[];
}

export function newAppointment(): AppointmentDetailEntry {
  return {
    startDate: '',
    startTime: '',
    shiftBasedStartDate: '',
    shiftBasedStartTime: '',
    shiftBasedEndDate: '',
    shiftBasedEndTime: '',
    timeSlotAvailability: '',
    urgent: '',
    beforeAfterDate: '',
    beforeAfterTime: '',
    additionalNotes: '',
  };
}

/**
 * The duration type that a form starts with: procedure-based if it allows both, or if it is older than this setting.
 */
export function firstDurationType(orderForm: OrderForm | undefined): ServiceRequestDurationType {
  const procedureBasedRequest = orderForm?.orderFormConfig?.serviceRequestDurationType?.procedureBasedRequest ?? true;
  return { procedureBasedRequest, shiftBasedRequest: !procedureBasedRequest };
}

/** The values preset by the order form, for all fields of its active sections, shown or not. */
export function configuredValues(orderForm: OrderForm | undefined): SectionValues {
  const values = Object.entries(orderForm?.sections ?? {})
    .filter(([, section]) => section.sectionConfig.isActive)
    .map(([key, section]) => [
      key,
      Object.fromEntries(fieldsOf(section).map(([field, { value }]) => [field, value ?? ''])),
    ]);
  const result = Object.fromEntries(values) as SectionValues;
  if (result.orderingFacility) result.orderingFacility.address ||= orderForm?.facilityLocation?.address ?? '';
  return result;
}

/** The JSON text of all values, without inactive and empty sections. */
export function formDataOf({ orderForm, durationType, values, appointments }: EnteredRequest): string {
  const { appointmentDetail, patientInformation, customFields, ...sections } = values;
  const written = {
    ...sections,
    patientInformation: patientInformation && withNumbers(patientInformation),
    customFields: labelled(customFields, orderForm.sections),
  };
  const filled = Object.entries(written).filter(([, section]) =>
    Object.values(section ?? {}).some((value) => (typeof value === 'object' ? value.value : value) !== ''),
  );
  const note = appointmentDetail?.additionalNotes ?? '';
  const isShift = durationType.shiftBasedRequest;
  const used = isShift ? appointments : appointments.slice(0, 1);
  return JSON.stringify({
    ...(appointmentDetail && { appointmentDetail: used.map((entry) => appointmentToSend(entry, isShift, note)) }),
    ...Object.fromEntries(filled.map(([key, section]) => [key, withDialledNumber(section ?? {})])),
  });
}

/** Empties the dates and times of the duration type that is not chosen: the user may have filled them in before. */
function appointmentToSend(entry: AppointmentDetailEntry, isShift: boolean, note: string): AppointmentDetailEntry {
  // A date that was not chosen is sent as null, one of the other duration type as an empty text.
  return {
    ...entry,
    startDate: isShift ? '' : entry.startDate || null,
    startTime: isShift ? '' : entry.startTime,
    shiftBasedStartDate: isShift ? entry.shiftBasedStartDate || null : '',
    shiftBasedStartTime: isShift ? entry.shiftBasedStartTime : '',
    shiftBasedEndDate: isShift ? entry.shiftBasedEndDate || null : '',
    shiftBasedEndTime: isShift ? entry.shiftBasedEndTime : '',
    additionalNotes: note,
  };
}

function withDialledNumber(section: object): object {
  const { phoneNumber, countryCode = '' }: SectionValues[OrderFormSectionKey] & object = section;
  return phoneNumber ? { ...section, phoneNumber: dialledNumber(phoneNumber, countryCode) } : section;
}

function withNumbers(patient: NonNullable<SectionValues['patientInformation']>): Record<string, string | number> {
  const { age, weight } = patient;
  return { ...patient, ...(age && { age: Number(age) }), ...(weight && { weight: Number(weight) }) };
}

/** Custom fields are sent with the label that the order form gives them. */
function labelled(
  values: SectionValues['customFields'] = {},
  { customFields }: OrderFormSections,
): Record<string, string | { value: string; label: string }> {
  return Object.fromEntries(
    Object.entries(values).map(([key, value]) => {
      const { fieldName, name = '' } = customFields?.[key as OrderFormFieldKey] ?? {};
      return [key, key === 'healthSpecialistMessaging' ? value : { value, label: fieldName || name }];
    }),
  );
}

/** The record that creates a request, still without its procedures and form data. */
export function createRecord(
  entered: EnteredRequest,
  requester: UserRecord,
): Omit<ServiceRequestCreateRecord, 'Procedures' | 'FormData'> {
  return {
    RequesterDetails: {
      FirstName: requester.firstName,
      LastName: requester.lastName,
      CountryCode: requester.countryCode,
      ContactNumber: requester.contactNumber,
      Address: requester.address ?? {},
    },
    ServiceRequestDurationType: entered.durationType,
    OrderFormId: entered.orderForm.id ?? '',
    Tags: entered.orderForm.tags ?? [],
    TimeZone: Temporal.Now.timeZoneId(),
    RequesterId: requester.id,
    facilityLocation: entered.facilityLocation,
  };
}
