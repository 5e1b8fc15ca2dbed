import { SERVICE_REQUEST_STATUS_LIST } from './service-request-status.ts';

/**
 * What the screens of service requests share. A field is addressed by section key and field key, in the parsed form
 * data as in the order form's configuration; its element's id is both joined by "_".
 */
export const ServiceRequestConstants = {
  SERVICE_REQUEST_STATUS_LIST,
  SERVICE_REQUEST_DURATION_TYPE_LABEL: {
    shiftBasedDurationLabel: 'Shift-based duration',
    procedureBasedDurationLabel: 'Procedure-based duration',
  },
  SERVICE_REQUEST_DURATION_TYPE_TOOLTIP: {
    shiftBasedDurationTooltip: 'Select this to request resources based on the duration of the required shift.',
    procedureBasedDurationTooltip: 'Select this to request resources based on the duration of the required procedures.',
  },
  PROCEDURE_HIERARCHY_TOOLTIP_MESSAGE: 'All of the sub procedures are selected for this procedure',
  SERVICE_REQUEST_FIELD_NAMES: {
    appointmentDetails: 'appointmentDetail',
    startDate: 'startDate',
    startTime: 'startTime',
    shiftBasedStartDate: 'shiftBasedStartDate',
    shiftBasedStartTime: 'shiftBasedStartTime',
    shiftBasedEndDate: 'shiftBasedEndDate',
    shiftBasedEndTime: 'shiftBasedEndTime',
    shiftDuration: 'shiftDuration',
  },
  SERVICE_REQUEST_SECTION_KEYS: {
    AppointmentDetail: 'appointmentDetail',
    CustomFields: 'customFields',
    OrderingFacility: 'orderingFacility',
    PatientInformation: 'patientInformation',
    PatientRequirements: 'patientRequirements',
    SpecialistInformation: 'specialistInformation',
  },
  APPOINTMENT_DETAILS_FIELDKEYS: { AdditionalNotes: 'additionalNotes' },
  CUSTOM_FIELDS_FIELDKEYS: {
    Field1: 'field1',
    Field2: 'field2',
    Field3: 'field3',
    HealthSpecialistMessaging: 'healthSpecialistMessaging',
  },
  ORDERING_FACILITY_FIELDKEYS: {
    Facility: 'facility',
    Address: 'address',
    City: 'city',
    ContactPerson: 'contactPerson',
    PhoneNumber: 'phoneNumber',
    Email: 'email',
    Language: 'language',
  },
  PATIENT_INFORMATION_FIELDKEYS: {
    PatientName: 'patientName',
    Age: 'age',
    Weight: 'weight',
    Address: 'address',
    City: 'city',
    PhoneNumber: 'phoneNumber',
    Email: 'email',
    Language: 'language',
    PatientID: 'patientID',
  },
  PATIENT_REQUIREMENT_FIELDKEYS: {
    DrivingLicense: 'drivingLicense',
    NationalIDCard: 'nationalIDCard',
    HealthInsurance: 'healthInsurance',
  },
  SPECIALIST_INFORMATION_FIELDKEYS: {
    ReferringPhysicianName: 'referringPhysicianName',
    Address: 'address',
    PhoneNumber: 'phoneNumber',
    Email: 'email',
    SpecialistNotes: 'specialistNotes',
  },
} as const;

/** The tabs of the requester's order list. */
export const OrdersType = { Onsite: 'Onsite', Remote: 'Remote' } as const;
export type OrdersType = (typeof OrdersType)[keyof typeof OrdersType];
