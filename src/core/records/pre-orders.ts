import type { Answer } from './answers.ts';
import type { FacilityLocation, TimeZoneInfo } from './order-forms.ts';
import type { UserRecord } from './users.ts';

/** "Canceled" with one l, unlike the "Cancelled" of service requests; both travel. */
export const PreorderStatus = {
  Created: 'Created',
  Submitted: 'Submitted',
  Confirmed: 'Confirmed',
  Closed: 'Closed',
  Canceled: 'Canceled',
} as const;
export type PreorderStatus = (typeof PreorderStatus)[keyof typeof PreorderStatus];

/**
 * The statuses that an administrator can give a pre-order, by its present one. "Submitted" is missing, because only the
 * customer submits.
 */
export const PREORDER_STEPS: Readonly<Record<PreorderStatus, readonly PreorderStatus[]>> = {
  Created: ['Confirmed', 'Canceled'],
  Submitted: ['Confirmed', 'Canceled'],
  Confirmed: ['Closed', 'Canceled'],
  Closed: [],
  Canceled: [],
};

/** Whether a written name stands for the status: blanks and letter case differ. */
export function isPreorderStatus(name: string | null | undefined, status: PreorderStatus): boolean {
  return name?.replace(/\s/g, '').toLowerCase() === status.toLowerCase();
}

/**
 * The order matters: a stored pre-order holds the position of its reason. A new cancellation is sent with the member's
 * name.
 */
export const CancellationReasonType = {
  PatientIsNotInterested: 'Patient is not interested',
  InvalidOrMissingContactInformation: 'Invalid or missing contact information',
  PatientDidNotAnswerPhone: 'Patient did not answer phone',
  Others: 'Others',
} as const;
export type CancellationReasonMember = keyof typeof CancellationReasonType;
export type CancellationReasonType = (typeof CancellationReasonType)[CancellationReasonMember];

/** The text of a stored reason: a position, given as a number or as a text that begins with it. */
export function cancellationReasonAt(position: unknown): CancellationReasonType | undefined {
  return Object.values(CancellationReasonType)[Number.parseInt(String(position), 10)];
}

/** One customer's order of a program's appointment. Any field may be absent. */
export interface OvelPreorderRequest {
  id: string;
  /** The partner's client to whom the pre-order belongs. */
  clientId?: string;
  createdDate?: string;
  /** A day without a zone: "2026/03/05". */
  appointmentDate?: string;
  /** "09:30 AM" */
  startTime?: string;
  endTime?: string;
  /** The customer's. */
  emailId?: string;
  status?: PreorderStatusInfo;
  /** The form as it was when the pre-order was made; as long as that is open, with the days and hours of today. */
  preOrderForm?: OvelPreorderForm;
  ovelUserDetail?: OvelUserDetail;
  /** Oldest first. */
  notesList?: PreorderNote[];
}

export interface PreorderStatusInfo {
  currentStatus?: PreorderStatus;
  /** Oldest first. */
  statusChangeHistory?: PreorderStatusChange[];
  cancellationDetails?: PreorderCancellationDetails;
}

export interface PreorderStatusChange {
  /** In lower case. */
  statusName: string;
  statusChangeTimestamp: string;
  /** A person's name. */
  updatedBy?: string;
  /** What the customer was told with this change. */
  customerNotification?: CustomerNotification;
}

export interface CustomerNotification {
  sms?: { sms?: string };
  disclaimer?: string;
  successMessage?: string;
}

export interface PreorderCancellationDetails {
  reason?: string;
  /** Stored as a position, written as a member's name. */
  reasonType?: number | string;
}

export interface OvelUserDetail {
  firstName?: string;
  lastName?: string;
  /** The two characters of the country code, directly followed by the number. */
  phoneNumber?: string;
  /** Where the pre-order was placed. */
  stationLocation?: { storeNumber?: string; city?: string };
  assessmentDetails?: { assessmentData?: PreorderQuestion[] };
  questionnaireDetails?: PreorderQuestion[];
  patientVitalDetails?: {
    bodyMassIndex?: { reading?: { bmi?: number | string }; classification?: string };
    bloodPressure?: {
      reading?: { systolic?: number | string; diastolic?: number | string };
      classification?: string;
    };
  };
}

export interface PreorderQuestion {
  questionId: string;
  questionText: string;
  answers: string[];
}

export interface PreorderNote {
  noteCreatedDate: string;
  note: string;
  firstName?: string;
  lastName?: string;
  emailId?: string;
}

/** The partner's form of one program. */
export interface OvelPreorderForm {
  id: string;
  programName?: string;
  programDescription?: string;
  availability?: PreorderAvailability;
  /** A typed address alone has no coordinates. */
  facilityLocation?: PreorderFacility;
  customerCommunicationSection?: CustomerCommunication;
  isNotificationOn?: boolean;
  associatedAdmins?: AssociatedAdministrator[];
  /** A form that was never saved offers all seven days, and its `days` do not count. */
  isPreOrderFormUpdated?: boolean;
}

export type PreorderFacility = Partial<Omit<FacilityLocation, 'timeZoneInfo'>> & {
  timeZoneInfo?: Partial<TimeZoneInfo>;
};

export interface PreorderAvailability {
  /** "09:30 AM" */
  startTime?: string;
  endTime?: string;
  /** Minutes. */
  slotDuration?: number;
  /** "Sunday" to "Saturday" */
  days?: string[];
}

interface CustomerCommunication {
  sms?: string;
  disclaimerMessage?: string;
  successMessage?: string;
}

/** Exactly these fields of an administrator are kept. */
export type AssociatedAdministrator = Pick<
  UserRecord,
  'id' | 'firstName' | 'lastName' | 'countryCode' | 'contactNumber' | 'address'
>;

/** What the customer's link opens. */
export interface OvelAppointment {
  appointmentDate?: string;
  /** With country code; empty when none is known. */
  phoneNumber?: string | number;
  /** "09:00 AM - 09:30 AM" */
  slotsList?: string[];
  availability?: PreorderAvailability;
  customerCommunicationSection?: CustomerCommunication;
  /** Its time zone only. */
  facilityLocation?: PreorderFacility;
}

export interface OvelPreorderRequestPage extends Answer<{
  preOrderRequestList: OvelPreorderRequest[];
  /** Only when it was asked for. */
  statusWiseCountCount?: Partial<Record<PreorderStatus, number>>;
}> {
  /** Only while more rows follow. */
  token?: string | null;
}

export interface OvelProgramCount {
  count: number;
  program: { programName: string };
}

export interface OvelUserProfile {
  firstName: string;
  lastName: string;
  email: string;
}
