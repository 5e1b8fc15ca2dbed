import type { OrderFormField, OrderFormSection } from '../../core/records/order-forms';
import { type FieldSwitch, isSwitchFixed, turnSwitch, withoutSection } from './field-switches';

/** The letters of the switches that are on: active, required, prefilled, editable. */
const field = (on: string, more: Partial<OrderFormField> = {}): OrderFormField => ({
  name: 'Name',
  isActive: on.includes('a'),
  isRequired: on.includes('r'),
  isPrefilled: on.includes('p'),
  isEditable: on.includes('e'),
  isMandatory: false,
  ...more,
});
const written = ({ isActive, isRequired, isPrefilled, isEditable }: OrderFormField) =>
  [isActive && 'a', isRequired && 'r', isPrefilled && 'p', isEditable && 'e'].filter(Boolean).join('');
const section = (fields: Record<string, OrderFormField>) =>
  ({ sectionConfig: { name: '', isActive: true }, ...fields }) as OrderFormSection;

it.each<[string, FieldSwitch, string, boolean]>([
  ['ae', 'isPrefilled', 'ape', true],
  ['ap', 'isPrefilled', 'ae', true],
  ['ape', 'isEditable', 'ap', true],
  ['arpe', 'isActive', '', false],
  ['', 'isActive', 'ae', true],
  ['ae', 'isRequired', 'are', true],
])('a field "%s" becomes by %s "%s"', (before, name, after, isSectionActive) => {
  const turned = turnSwitch(section({ city: field(before) }), 'patientInformation', 'city', name);
  expect({ city: written(turned.city!), isActive: turned.sectionConfig.isActive }).toEqual({
    city: after,
    isActive: isSectionActive,
  });
});

it('the code of a country follows its phone number, with a value of its own', () => {
  const codes = { phoneNumber: field('ae', { value: '12345' }), countryCode: field('ae', { value: '+49' }) };
  const { countryCode } = turnSwitch(section(codes), 'orderingFacility', 'phoneNumber', 'isPrefilled');
  expect(countryCode).toMatchObject({ name: 'Country Code', isPrefilled: true, value: '+49' });
});

it('a custom field that is switched off loses its own label', () => {
  const custom = section({ field1: field('ae', { fieldName: 'Room' }), field2: field('ae') });
  expect(turnSwitch(custom, 'customFields', 'field1', 'isActive').field1!.fieldName).toBe('Name');
});

it('fixes what every form needs, and what depends on another switch', () => {
  const names: FieldSwitch[] = ['isRequired', 'isPrefilled', 'isEditable', 'isActive'];
  const fixed = (key: 'address' | 'facility' | 'city', on: string, isNew = false, more = {}) =>
    names.filter((name) => isSwitchFixed('orderingFacility', key, field(on, more), name, isNew)).join(' ');
  expect(fixed('address', 'arpe')).toBe('isRequired isActive');
  expect([fixed('facility', 'arpe', true), fixed('facility', 'arpe')]).toEqual(['isRequired isActive', '']);
  expect([fixed('city', 'ae'), fixed('city', '')]).toEqual(['isEditable', 'isRequired isPrefilled isEditable']);
  expect(fixed('city', 'ape', false, { isMandatory: true })).toBe(names.join(' '));
});

it('a facility that was removed comes back with its name and address, whichever field is switched on', () => {
  const fields = { facility: field('arpe'), address: field('arpe'), city: field('ae'), email: field('ae') };
  const removed = withoutSection(section(fields));
  for (const key of ['city', 'address', 'facility'] as const) {
    expect(isSwitchFixed('orderingFacility', key, removed[key]!, 'isActive', true)).toBe(false);
    const back = turnSwitch(removed, 'orderingFacility', key, 'isActive');
    const { facility, address, email } = back;
    expect([facility, address, email].map((each) => written(each!))).toEqual(['arpe', 'arpe', '']);
    expect(back.sectionConfig.isActive).toBe(true);
  }
});

it('a removed section has nothing switched on and keeps its texts', () => {
  const removed = withoutSection(section({ city: field('arpe', { value: 'Kiel' }) }));
  expect({
    isActive: removed.sectionConfig.isActive,
    city: written(removed.city!),
    value: removed.city!.value,
  }).toEqual({ isActive: false, city: '', value: 'Kiel' });
});
