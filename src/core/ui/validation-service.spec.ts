import { FormControl } from '@angular/forms';
import { FieldMarks } from './field-marks';
import { ValidationService } from './validation-service';

/** A control with the given errors. */
const control = (...errors: string[]) =>
  new FormControl('', () => (errors.length ? Object.fromEntries(errors.map((error) => [error, true])) : null));

describe('ValidationService', () => {
  const service = new ValidationService();
  let marks: FieldMarks;
  beforeEach(() => {
    marks = new FieldMarks();
    ['zipCode', 'city', 'phoneNumber', 'emailId', 'addressLine2'].forEach((name) => marks.add(`${name}-edit-id`));
  });

  it.each([
    ['zipCode', ['pattern', 'required'], 'Postal code is required.'],
    ['zipCode', ['minlength'], undefined],
    ['city', ['minlength'], 'Min 3 and max 50 characters are allowed'],
    ['phoneNumber', ['spaces'], 'You have entered an invalid phone number.'],
    ['phoneNumber', [], undefined],
    ['emailId', ['maxlength', 'email'], 'Alphabets 1-50 charatcters . - _ are allowed'],
    ['addressLine2', ['required'], undefined],
    ['countryCode', ['required'], undefined],
  ])('says what is wrong with %s: %s', (name, errors, message) => {
    service.getError(control(...errors), name, marks);
    expect(marks.message(`${name}-edit-id`)).toBe(message);
  });

  it('marks every wrong field of a form and clears the right ones', () => {
    const list = [
      { control: control('required'), name: 'zipCode' },
      { control: control(), name: 'city' },
      { control: control('required'), name: 'phoneNumber' },
    ];
    marks.mark('city-edit-id', 'City is required.');
    expect(service.isFormValid(list, marks)).toBe(false);
    expect(['zipCode', 'city', 'phoneNumber'].map((name) => marks.message(`${name}-edit-id`))).toEqual([
      'Postal code is required.',
      undefined,
      'Phone number is required.',
    ]);
    expect(service.isFormValid(list.slice(1, 2), marks)).toBe(true);
  });
});
