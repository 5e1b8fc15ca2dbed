import { Injectable } from '@angular/core';
import type { CustomFieldsSection, ServiceRequest } from '../core/records/service-requests';

interface AddressAndContact {
  address?: string;
  city?: string;
  phoneNumber?: string;
  email?: string;
}

/** The text "0" is a value, the number 0 is none. */
function any(...values: unknown[]): boolean {
  return values.some(Boolean);
}

/** Decides which sections of a request have anything to show. */
@Injectable({ providedIn: 'root' })
export class OrdersViewEditCheck {
  // Appointment

  isAppSecVisible(request: ServiceRequest): boolean {
    return !!request.formDataObj?.appointmentDetail && this.isAnyFieldsInAppSecPresent(request);
  }

  isAnyFieldsInAppSecPresent(request: ServiceRequest): boolean {
    const entry = request.formDataObj?.appointmentDetail;
    return this.isAppDateTimePresent(request) || any(entry?.timeSlotAvailability, entry?.urgent);
  }

  isAppDateTimePresent(request: ServiceRequest): boolean {
    const entry = request.formDataObj?.appointmentDetail;
    return any(request.startDate, entry?.beforeAfterDate, entry?.beforeAfterTime);
  }

  // Ordering facility

  isOrderingFacilitySecVisible(request: ServiceRequest): boolean {
    return this.isAnyFieldsInOrderingFacilitySecPresent(request);
  }

  isAnyFieldsInOrderingFacilitySecPresent(request: ServiceRequest): boolean {
    return (
      this.isPreferredDateTimePresent(request) ||
      this.isOrderingFacilityOtherDetailsPresent(request) ||
      this.isAddressContactPresent(request.formDataObj?.orderingFacility)
    );
  }

  isOrderingFacilityOtherDetailsPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.orderingFacility;
    return any(section?.facility, section?.contactPerson, section?.language);
  }

  isPreferredDateTimePresent(request: ServiceRequest): boolean {
    return this.isPreferredDateTimeOnePresent(request) || this.isPreferredDateTimeTwoPresent(request);
  }

  isPreferredDateTimeOnePresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.orderingFacility;
    return any(section?.preferredDate1, section?.preferredTime1);
  }

  isPreferredDateTimeTwoPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.orderingFacility;
    return any(section?.preferredDate2, section?.preferredTime2);
  }

  // Patient

  isPatientInfoSecVisible(request: ServiceRequest): boolean {
    return this.isAnyFieldsInPatientInfoSecPresent(request);
  }

  isAnyFieldsInPatientInfoSecPresent(request: ServiceRequest): boolean {
    return (
      this.isPatientOtherInfoPresent(request) ||
      this.isPatientPhysicalDetailPresent(request) ||
      this.isAddressContactPresent(request.formDataObj?.patientInformation)
    );
  }

  isPatientPhysicalDetailPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.patientInformation;
    return any(section?.age, section?.weight, section?.gender);
  }

  isPatientOtherInfoPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.patientInformation;
    return any(section?.patientName, section?.language, section?.patientID);
  }

  isPatientReqSecVisible(request: ServiceRequest): boolean {
    return this.isAnyFieldsInPatientReqSecPresent(request);
  }

  isAnyFieldsInPatientReqSecPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.patientRequirements;
    return any(section?.drivingLicense, section?.nationalIDCard, section?.healthInsurance);
  }

  // Specialist, custom fields

  isSpecialistInfoSecVisible(request: ServiceRequest): boolean {
    return this.isAnyFieldsInSpecialistInfoSecPresent(request);
  }

  isAnyFieldsInSpecialistInfoSecPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.specialistInformation;
    return any(section?.referringPhysicianName, section?.specialistNotes) || this.isAddressContactPresent(section);
  }

  isOtherDetailSecVisible(request: ServiceRequest): boolean {
    const section: CustomFieldsSection | undefined = request.formDataObj?.customFields;
    return this.isCustomFieldsPresent(request) || any(section?.healthSpecialistMessaging);
  }

  isCustomFieldsPresent(request: ServiceRequest): boolean {
    const section = request.formDataObj?.customFields;
    return any(section?.field1?.value, section?.field2?.value, section?.field3?.value);
  }

  // Parts that several sections have

  isAddressContactPresent(section: AddressAndContact | undefined): boolean {
    return this.isAddressDetailPresent(section) || this.isContactDetailPresent(section);
  }

  isAddressDetailPresent(section: AddressAndContact | undefined): boolean {
    return any(section?.address, section?.city);
  }

  isContactDetailPresent(section: AddressAndContact | undefined): boolean {
    return any(section?.phoneNumber, section?.email);
  }
}
