import { FormControl } from '@angular/forms';
import { ValidationService } from './validation-service';

describe('ValidationService', () => {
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
    const control = new FormControl('', () =>
      errors.length ? Object.fromEntries(errors.map((error) => [error, true])) : null,
    );
    expect(new ValidationService().getError(control, name)).toBe(message);
  });
});
