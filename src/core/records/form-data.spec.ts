import { getFacilityAddressFromFormData, getFacilityFromFormData, withFormData } from './form-data';
import type { FacilityLocation } from './order-forms';
import type { ServiceRequest } from './service-requests';

const formData = '{"orderingFacility":{"facility":"Elbe Day Hospital"}}';

describe('the form data of a request', () => {
  it.each([
    [formData, 'Elbe Day Hospital'],
    ['{}', ''],
    ['no JSON', ''],
    ['null', ''],
    [undefined, ''],
  ])('%s names the facility "%s"', (text, facility) => {
    expect(getFacilityFromFormData({ formData: text })).toBe(facility);
    expect(getFacilityAddressFromFormData({ formData: text })).toBe('');
  });

  it('gives way to the place of the request where it has no address', () => {
    const facilityLocation = { address: '4 Hafenweg, Hamburg' } as FacilityLocation;
    const entered = '{"orderingFacility":{"address":"1 Ufer, Hamburg"}}';
    expect(getFacilityAddressFromFormData({ formData, facilityLocation })).toBe('4 Hafenweg, Hamburg');
    expect(getFacilityAddressFromFormData({ formData: entered, facilityLocation })).toBe('1 Ufer, Hamburg');
    expect(getFacilityAddressFromFormData({ formData: '{"orderingFacility":{"address":12}}' })).toBe('12');
  });

  it('is read where it can be', () => {
    const request = {
      id: '1',
      formData,
      orderFormDetails: { configFormData: '{"customFields":{}}' },
    } as ServiceRequest;
    const read = withFormData(request);
    expect(read.formDataObj).toEqual(JSON.parse(formData));
    expect(read.orderFormDetails?.configFormDataObj).toEqual({ customFields: {} });
    const broken = { id: '2', formData: 'no JSON', orderFormDetails: null } as ServiceRequest;
    expect(withFormData(broken)).toEqual(broken);
  });
});
