import { createContactForm } from './contact-fields';

it.each([
  ['customercontactNumberControl', '+1 (212) 555-0100', true],
  ['customercontactNumberControl', '212 555 CALL', false],
  ['customercontactNumberControl', ' 555 0102 ', true],
  ['radiologistEmail', ' ann@example.org ', true],
  ['radiologistEmail', 'ann@example', false],
  ['radiologistfirstName', ' Ann-Lee ', true],
  ['radiologistfirstName', ' ', false],
] as const)('%s: "%s" is right: %s', (name, text, isRight) => {
  const field = createContactForm().controls[name];
  field.setValue(text);
  expect(field.valid).toBe(isRight);
});
