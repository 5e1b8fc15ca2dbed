import type { FacilityLocation } from '../core/records/order-forms';
import type { ServiceRequest, ServiceRequestFormData } from '../core/records/service-requests';
import { filledSections } from './filled-sections';

const names: Partial<Record<string, string>> = {
  appointmentDetail: 'appointment',
  orderingFacility: 'facility',
  patientInformation: 'patient',
  patientRequirements: 'requirements',
  specialistInformation: 'specialist',
  customFields: 'other',
};
const visible = (request: ServiceRequest) => [...filledSections(request)].map((section) => names[section]);

describe('the sections of a request', () => {
  it.each<[ServiceRequestFormData | undefined, Partial<ServiceRequest>, string[]]>([
    [undefined, { startDate: '2026-05-04T07:00:00.000Z' }, []],
    [{ appointmentDetail: { additionalNotes: 'Ring twice' } }, {}, []],
    [{ appointmentDetail: {} }, { startDate: '2026-05-04T07:00:00.000Z' }, ['appointment']],
    [{ appointmentDetail: { urgent: 'yes' } }, {}, ['appointment']],
    [{ orderingFacility: { preferredTime2: '09:00 AM' } }, {}, ['facility']],
    [{}, { facilityLocation: { address: '4 Hafenweg' } as FacilityLocation }, ['facility']],
    [{ patientInformation: { patientName: 'Ann' } }, {}, ['patient']],
    [{ patientInformation: { age: 0, weight: '' } }, {}, ['patient']],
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
