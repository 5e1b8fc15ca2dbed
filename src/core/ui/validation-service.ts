import { Injectable } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import type { FieldMarks } from './field-marks';

type Check = [errors: string[], message: string];

const length = ['minlength', 'maxlength'];

const place = (name: string): Check[] => [
  [['required'], `${name} is required.`],
  [length, 'Min 3 and max 50 characters are allowed'],
  [['pattern'], 'Only spaces are allowed other than characters.'],
];

/** Per field: the first check that has failed gives the message. */
const checks: Record<string, Check[]> = {
  vendorOrganisationName: [
    [['required'], 'Organization Name is required.'],
    [['maxlength'], '1-50 Alpha numeric characters are allowed.'],
    [['pattern'], "- , . ' and spaces are allowed."],
  ],
  emailId: [
    [['required'], 'Email id is required.'],
    [['maxlength'], 'Alphabets 1-50 charatcters . - _ are allowed'],
    [['email'], 'Enter valid Email address.'],
  ],
  phoneNumber: [
    [['required'], 'Phone number is required.'],
    [['maxlength'], 'Phone number must be lesser than 20 characters long'],
    [[], 'You have entered an invalid phone number.'],
  ],
  addressLine1: [
    [['required'], 'addressLine1 is required.'],
    [length, 'Min 3 and max 100 Alpha numeric characters are allowed.'],
    [['pattern'], 'Allowed characters are A-Z a-z 0-9 . # -'],
  ],
  addressLine2: [
    [length, 'Min 3 and max 100 Alpha numeric characters are allowed.'],
    [['pattern'], 'Allowed characters A-Z a-z 0-9 . # -'],
  ],
  city: place('City'),
  state: place('State'),
  country: place('Country'),
  zipCode: [
    [['required'], 'Postal code is required.'],
    [['maxlength'], 'Postal code must have 1-20 Alpha numeric characters.'],
    [['pattern'], 'Allowed characters are - / and spaces.'],
  ],
};

/** Messages of contact and address fields, whose elements have the id "{field name}-edit-id". */
@Injectable({ providedIn: 'root' })
export class ValidationService {
  /** Marks the field with what is wrong with it, or takes its mark away. */
  getError(control: AbstractControl, fieldName: string, marks: FieldMarks): void {
    // A check without error kinds stands for whatever else makes the control invalid.
    const failed = checks[fieldName]?.find(([errors]) =>
      errors.length ? errors.some((error) => control.hasError(error)) : control.invalid,
    );
    const id = `${fieldName}-edit-id`;
    if (failed) this.setError(id, failed[1], marks);
    else this.removeError(id, marks);
  }

  isFormValid(list: { control: AbstractControl; name: string }[], marks: FieldMarks): boolean {
    for (const { control, name } of list) this.getError(control, name, marks);
    return list.every(({ control }) => control.valid);
  }

  setError(id: string, message: string, marks: FieldMarks): void {
    marks.mark(id, message);
  }

  removeError(id: string, marks: FieldMarks): void {
    marks.clear(id);
  }
}
