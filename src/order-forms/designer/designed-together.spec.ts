import type { OrderFormSections } from '../../core/records/order-forms';
import { conflictText, merge } from '../../core/state/editing/merge';
import { blankLevel, designedForm, formToSend, type FormRecord, newFormRecord } from './designed-form';
import { designRules, settleDesign, settlePlace, tellDesign } from './designed-together';

/** A form whose patient has these fields: "+" is on, "!" on and required, "-" off. */
function form(age: string, weight: string): FormRecord {
  const field = (mark: string) => ({ isActive: mark !== '-', isRequired: mark === '!' });
  const sectionConfig = { name: 'Patient Information', isActive: `${age}${weight}` !== '--' };
  const patientInformation = { sectionConfig, age: field(age), weight: field(weight) };
  return { ...newFormRecord({ patientInformation } as unknown as OrderFormSections), id: 'f' };
}

describe('a form that two people design', () => {
  it.each<[string, string, string, string, string, string[]]>([
    ['requires what either has ticked', '++', '!+', '+!', '!!', []],
    ['loses the section with its last field', '++', '-+', '+-', '--', []],
    ['keeps the section of a field that was just switched on', '+-', '--', '++', '-+', []],
    ['asks about a field that both have changed', '++', '!+', '-+', '!+', ['Meanwhile the field "Age" was changed.']],
  ])('%s', (_, before, mine, now, result, told) => {
    const of = (marks: string) => form(marks[0]!, marks[1]!);
    const merged = merge(designedForm(of(before)), designedForm(of(mine)), designedForm(of(now)), designRules);
    settleDesign(merged.record, of(now));
    expect(merged.record.sections).toEqual(designedForm(of(result)).sections);
    expect(merged.conflicts.map(tellDesign)).toEqual(told);
  });

  it.each([
    // What was moved or written: by me, by somebody else. What is stored after all.
    ['address', 'place', 'my address at the old place', ['field "Address"', 'place of the facility']],
    ['address', 'pin', 'my address at the old place', ['place of the facility']],
    ['place', 'address', 'my place at my place', ['facility location', 'field "Address"']],
    ['pin', 'address', 'the old address at my place', ['facility location']],
    ['name', 'place', 'their place at their place', []],
    ['place', 'name', 'my place at my place', []],
  ])('keeps place and address from one side: %s by one, %s by the other', (mine, theirs, result, told) => {
    const at = (address: string, latitude: number): FormRecord => {
      const field = { name: 'Address', isActive: true, isRequired: true, value: address };
      const orderingFacility = { sectionConfig: { name: 'Ordering Facility', isActive: true }, address: field };
      const record = { ...newFormRecord({ orderingFacility } as unknown as OrderFormSections), id: 'f' };
      return { ...record, facilityLocation: { latitude, longitude: 0, address } as FormRecord['facilityLocation'] };
    };
    const [old, places] = [at('the old address', 0), { 0: 'the old place', 1: 'my place', 2: 'their place' }];
    const changed = (what: string, whose: 'my' | 'their'): FormRecord => {
      const latitude = whose === 'my' ? 1 : 2;
      if (what === 'name') return { ...old, name: whose };
      return at(what === 'pin' ? 'the old address' : `${whose} ${what}`, what === 'address' ? 0 : latitude);
    };
    const now = changed(theirs, 'their');
    const edited = designedForm(changed(mine, 'my'));
    // A typed address is in the field alone until the form is saved.
    if (mine === 'address') edited.facilityLocation = old.facilityLocation;
    const { record, conflicts } = merge(designedForm(old), edited, designedForm(now), designRules);
    const settled = settlePlace(record, now, old);
    const texts = [...conflicts.map((conflict) => tellDesign(conflict) ?? conflictText(conflict)), ...settled];
    expect(texts).toEqual(told.map((name) => `Meanwhile the ${name} was changed.`));
    const { address, latitude } = formToSend(record, now).facilityLocation!;
    expect(`${address} at ${places[latitude as keyof typeof places]}`).toBe(result);
  });

  it.each([
    ['changed to Ann Lee (02:30).', [{ firstName: 'Ann', lastName: 'Lee', emaildId: 'a@x.de', waitingTime: '02:30' }]],
    ['removed.', [blankLevel()]],
  ])('has an escalation path that was %s', (text, now) => {
    expect(tellDesign({ path: '/escalation/levels', now })).toBe(`Meanwhile the escalation path was ${text}`);
  });
});
