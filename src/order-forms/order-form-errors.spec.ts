import { TestBed } from '@angular/core/testing';
import { FormControl, Validators } from '@angular/forms';
import type { OrderFormSections } from '../core/records/order-forms';
import type { ServiceRequest } from '../core/records/service-requests';
import { FieldMarks } from '../core/ui/field-marks';
import { areActiveSectionsValid, clearOrderFormFieldError, setOrderFormFieldError } from './order-form-errors';

const config = {
  orderingFacility: {
    sectionConfig: { name: 'Ordering Facility', isActive: true },
    city: { isEditable: true, isRequired: true },
    email: { isEditable: true, isRequired: false },
    facility: { isEditable: false, isRequired: true },
    language: null,
  },
  patientInformation: { sectionConfig: { name: 'Patient', isActive: false }, city: { isEditable: true } },
} as OrderFormSections;
const request = { orderFormDetails: { configFormDataObj: config } } as ServiceRequest;

describe('the errors of order form fields', () => {
  let marks: FieldMarks;

  beforeEach(() => {
    marks = TestBed.configureTestingModule({ providers: [FieldMarks] }).inject(FieldMarks);
    ['city', 'email', 'facility', 'language'].forEach((key) => marks.add(`orderingFacility_${key}`));
    marks.add('patientInformation_city');
  });

  it.each([
    ['city', '   ', 'This is a mandatory field'],
    ['city', 'Berlin', undefined],
    ['city', 'B3rlin', 'Please enter valid input'],
    ['email', '', undefined],
    ['facility', '', undefined],
    ['language', '', undefined],
  ] as const)('%s with "%s": %s', (key, value, message) => {
    const control = new FormControl(value, Validators.pattern('[A-Za-z ]*'));
    setOrderFormFieldError(request, value, 'orderingFacility', key, control, marks);
    expect(marks.message(`orderingFacility_${key}`)).toBe(message);
    expect(areActiveSectionsValid(config, marks)).toBe(message === undefined);
    clearOrderFormFieldError('orderingFacility', key, marks);
    expect(areActiveSectionsValid(config, marks)).toBe(true);
  });

  it('do not count in an inactive section', () => {
    marks.mark('patientInformation_city', 'Please enter valid input');
    expect(areActiveSectionsValid(config, marks)).toBe(true);
    expect(areActiveSectionsValid(undefined, marks)).toBe(true);
  });
});
