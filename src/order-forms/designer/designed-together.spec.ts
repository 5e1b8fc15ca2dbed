import type { OrderFormSections } from '../../core/records/order-forms';
import { merge } from '../../core/state/editing/merge';
import { blankLevel, designedForm, type FormRecord, newFormRecord } from './designed-form';
import { designRules, settleDesign, tellDesign } from './designed-together';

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
    ['changed to Ann Lee (02:30).', [{ firstName: 'Ann', lastName: 'Lee', emaildId: 'a@x.de', waitingTime: '02:30' }]],
    ['removed.', [blankLevel()]],
  ])('has an escalation path that was %s', (text, now) => {
    expect(tellDesign({ path: '/escalation/levels', now })).toBe(`Meanwhile the escalation path was ${text}`);
  });
});
