import { createContactForm } from './contact-fields';

it.each([
  ['555 010 2030', false],
  ['555 0102', true],
  ['', true],
])('judges the blanks of the contact number %s', (value, isValid) => {
  const { customercontactNumberControl: field } = createContactForm().controls;
  field.setValue(value);
  expect(field.hasError('onlyOneSpace')).toBe(!isValid);
});
