/** The vocabulary of remote scanning. */
export const RemoteConstants = {
  /**
   * The services by the names that requesters choose from: the code of the service, that of the skill which the operator
   * needs, and how the list of covered equipment calls it. Scanning on call needs the skill of routine scanning.
   */
  ServiceTypes: {
    'Routine Remote Scanning': {
      service: 'KTR_SERVICE_SHADOWING_ACTIVE_SCANNING',
      skills: 'KTR_SERVICE_SHADOWING_ACTIVE_SCANNING',
      assetsCovered: 'SCAN',
    },
    'Routine Remote Coaching': {
      service: 'KTR_SERVICE_WO_SHADOWING_ACTIVE_SCANNING',
      skills: 'KTR_SERVICE_WO_SHADOWING_ACTIVE_SCANNING',
      assetsCovered: 'COACH',
    },
    'On-Call Remote Scanning': {
      service: 'KTR_SERVICE_ON_CALL',
      skills: 'KTR_SERVICE_SHADOWING_ACTIVE_SCANNING',
      assetsCovered: 'ONCALL',
    },
  },
  OnCallServiceType: 'On-Call Remote Scanning',
  OnCallShortDescription: 'On-Call',

  /** Labels by code. A booking on call names all of them in this order. */
  StandardProcedures: {
    MR_HEAD: 'MR HEAD',
    MR_SOFT_TISSUE: 'MR SOFT TISSUE',
    MR_SPINE: 'MR SPINE',
    MR_MSK: 'MR MSK',
    MR_THORAX: 'MR THORAX',
    MR_STERNUM: 'MR STERNUM',
    MR_ABDOMEN: 'MR ABDOMEN',
    MR_PELVIS: 'MR PELVIS',
    MR_ANGIOGRAPHY: 'MR ANGIOGRAPHY',
  },
  /** Codes and labels differ in "ENHANCED" and "ENHANCE": both are the service's own. */
  SpecialProcedures: {
    MR_PELVIS_PENIS: 'MR PELVIS - PENIS',
    MR_PELVIS_ANUS: 'MR PELVIS - ANUS',
    MR_ANGIOGRAPHY_CE_CONTRAST_ENHANCED_CIRCLE_OF_WILLIS: 'MR ANGIOGRAPHY CE - CONTRAST ENHANCED CIRCLE OF WILLIS',
    MR_ANGIOGRAPHY_CE_CONTRAST_ENHANCE_CARTOIDS: 'MR ANGIOGRAPHY CE - CONTRAST ENHANCE CARTOIDS',
    MR_ANGIOGRAPHY_CE_CONTRAST_ENHANCED_PERIPHERALS: 'MR ANGIOGRAPHY CE - CONTRAST ENHANCE PERIPHERALS',
    MR_ANGIOGRAPHY_CE_CONTRAST_ENHANCED_RENALS: 'MR ANGIOGRAPHY CE - CONTRAST ENHANCE RENALS',
  },
} as const;

export type RemoteServiceType = keyof typeof RemoteConstants.ServiceTypes;
export type AssetsCoveredServiceType = (typeof RemoteConstants.ServiceTypes)[RemoteServiceType]['assetsCovered'];

/** One system of the requester's fleet as the fleet function answers it. */
export interface FleetSystemRecord {
  /** The material number: equal systems share it. */
  ivk_number: string;
  serial_number: string;
  equipment_name: string;
  customer_name?: string | null;
  valdren_equipment_address?: { country?: string | null } | null;
  functional_location?: string | null;
  business_unit_number?: string | null;
}

/** The application's form of a fleet system, which the remote scanning service takes too. */
export interface FleetEquipment {
  materialNumber: string;
  serialNumber: string;
  name: string;
  customerName: string;
  country: string;
  functionalLocation: string;
  customerNumber: string;
}

export interface AssetsCoveredAnswer {
  assetsCovered?: Pick<FleetEquipment, 'materialNumber' | 'serialNumber'>[] | null;
}

export interface QuoralAvailabilityQuery {
  /** The first and the last moment asked for, in UTC. */
  startDate: string;
  endDate: string;
  country: string;
  /** One service code. */
  serviceTypes: string[];
  /** One text: the procedure codes joined by ",". */
  procedures: string[];
}

/** A bookable slot in UTC, also where the texts say no zone. */
export interface QuoralAvailabilitySlot {
  startDate: string;
  endDate: string;
}

export interface QuoralAvailabilityAnswer {
  availabilities?: QuoralAvailabilitySlot[] | null;
  /** Why there are none, or fewer than expected; empty when there is nothing to tell. */
  issues?: string | null;
}

export interface QuoralBookingRequest {
  booking_request: {
    equipment: { customer_number: string; serial_number: string; material_number: string };
    further_information: string;
    description: '';
    requestor_contact: string;
    requestor_email_id: string;
    requestor_name: string;
    requestor_qud: string;
    /** Procedure codes joined by ",". */
    procedure: string;
    country: string;
    customer_reference: '';
    short_description: string;
    skills: string;
    service: string;
    doctor_on_duty_contact: string;
    doctor_on_duty_name: string;
    doctor_on_duty_email_id: string;
    patient_manager_contact: string;
    patient_manager_email_id: string;
    patient_manager_name: string;
  };
  slots: { scheduled_start: string; estimated_end: string }[];
}

/** A booking as its table holds it. Dates and times read "2026-03-05 14:30:00" and are in UTC. */
export interface TesselRequestRecord {
  sys_id: string;
  sys_created_on: string;
  short_description: string;
  equipment_serial_number: string;
  service: string;
  procedure1: string;
  patient_manager_name: string;
  patient_manager_email: string;
  patient_manager_contact: string;
  doctor_on_duty_name: string;
  doctor_on_duty_email: string;
  /** The table's own spelling. */
  doctor_on_duty_conatct: string;
}

/** By the number that a case task's state holds; the names are shown. */
export const CaseTaskState = { Open: 1, Closed: 3, Cancelled: 7, Assigned: 16 } as const;

/** One appointment of a booking. */
export interface QuoralCaseTask {
  sys_id: string;
  /** The number of a `CaseTaskState`. */
  state: string;
  scheduled_start: string;
  estimated_end: string;
  /** Empty until the work has begun, or ended. */
  actual_work_start: string;
  actual_work_end: string;
  sys_created_on: string;
}

export interface TesselPagination {
  sysparm_limit: number;
  sysparm_offset: number;
}
