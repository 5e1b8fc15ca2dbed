import { Injectable } from '@angular/core';
import type { AbstractControl } from '@angular/forms';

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

/** What is wrong with a field of contact or address, in words. Its rules belong to the form. */
@Injectable({ providedIn: 'root' })
export class ValidationService {
  getError(control: AbstractControl, fieldName: string): string | undefined {
    // A check without error kinds stands for whatever else makes the control invalid.
    return checks[fieldName]?.find(([errors]) =>
      errors.length ? errors.some((error) => control.hasError(error)) : control.invalid,
    )?.[1];
  }
}
