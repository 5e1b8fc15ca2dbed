import type { ServiceRequest, ServiceRequestFormData } from '../core/records/service-requests';
import { OrdersViewEditCheck } from './orders-view-edit-check';

const check = new OrdersViewEditCheck();

function visible(request: ServiceRequest): string[] {
  const sections = {
    appointment: check.isAppSecVisible(request),
    facility: check.isOrderingFacilitySecVisible(request),
    patient: check.isPatientInfoSecVisible(request),
    requirements: check.isPatientReqSecVisible(request),
    specialist: check.isSpecialistInfoSecVisible(request),
    other: check.isOtherDetailSecVisible(request),
  };
  return Object.entries(sections).flatMap(([name, isVisible]) => (isVisible ? [name] : []));
}

describe('OrdersViewEditCheck', () => {
  it.each<[ServiceRequestFormData | undefined, Partial<ServiceRequest>, string[]]>([
    [undefined, { startDate: '2026-05-04T07:00:00.000Z' }, []],
    [{ appointmentDetail: { additionalNotes: 'Ring twice' } }, {}, []],
    [{ appointmentDetail: {} }, { startDate: '2026-05-04T07:00:00.000Z' }, ['appointment']],
    [{ appointmentDetail: { urgent: 'yes' } }, {}, ['appointment']],
    [{ orderingFacility: { preferredTime2: '09:00 AM' } }, {}, ['facility']],
    [{ patientInformation: { patientName: 'Ann' } }, {}, ['patient']],
    [{ patientInformation: { age: 0, weight: '' } }, {}, []],
    [
      { specialistInformation: { city: 'Berlin' }, patientRequirements: { healthInsurance: 'A1' } },
      {},
      ['requirements', 'specialist'],
    ],
    [{ customFields: { field1: { value: '0', label: 'Room' } } }, {}, ['other']],
    [{ customFields: { field1: { value: '', label: 'Room' }, healthSpecialistMessaging: '' } }, {}, []],
  ])('%o with %o shows %o', (formDataObj, request, sections) => {
    expect(visible({ ...request, formDataObj } as ServiceRequest)).toEqual(sections);
  });
});
