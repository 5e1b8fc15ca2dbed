import { TestBed } from '@angular/core/testing';
import { ORDER_FORM_SECTIONS } from './order-form-fields';
import { type OrderFormControl, OrderFormFieldControls } from './order-form-field-controls';

describe('OrderFormFieldControls', () => {
  const controls = () =>
    TestBed.inject(OrderFormFieldControls) as unknown as Record<string, () => OrderFormControl> &
      OrderFormFieldControls;

  it('has an operation for every control that the catalogue names, each with a new control that may stay empty', () => {
    const named = ORDER_FORM_SECTIONS.flatMap(({ fields }) => fields).filter(({ controlName }) => controlName);
    expect(named).toHaveLength(25);
    for (const { controlName } of named) {
      const make = controls()[`get${controlName}`]!;
      const control = make();
      expect(make()).not.toBe(control);
      control.setValue('');
      expect(control.valid).toBe(true);
    }
  });

  const x = (length: number) => 'x'.repeat(length);
  it.each<[string, string, string[], string[]]>([
    ['orderingFacility', 'facility', ["St. John's, East-Wing", x(50)], ['Ward #4', x(51)]],
    ['orderingFacility', 'address', ['4/2 North St. #7', x(200)], ['North St. (7)', x(201)]],
    ['orderingFacility', 'contactPerson', ["Dr. O'Neil, Mary-Ann", x(100)], ['R2', "'Neil", "O''Neil", x(101)]],
    ['patientInformation', 'language', ['Swiss German', x(50)], ['St. Gallen', x(51)]],
    ['patientInformation', 'phoneNumber', ['+49 170 123', '12345 '], ['1234', '+ 12345', '12-345', '1'.repeat(21)]],
    ['patientInformation', 'email', [`${x(58)}@ab.de`], [`${x(59)}@ab.de`, 'a..b@example.org']],
    ['patientInformation', 'patientID', ['A&b!$`1'], ['A_b']],
    ['patientRequirements', 'drivingLicense', ['AB-12/3+'], ['AB!']],
    ['specialistInformation', 'specialistNotes', ['100% & ok!', x(400)], ['a\nb', 'a;b', x(401)]],
    ['appointmentDetail', 'additionalNotes', ['Ring twice'], ['(twice)']],
  ])('%s.%s keeps its rule', (sectionKey, fieldKey, good, bad) => {
    const field = ORDER_FORM_SECTIONS.find(({ key }) => key === sectionKey)!.fields.find(
      ({ key }) => key === fieldKey,
    )!;
    const control = controls().create(field);
    const valid = (value: string) => (control.setValue(value), control.valid);
    expect(good.filter((value) => !valid(value))).toEqual([]);
    expect(bad.filter(valid)).toEqual([]);
  });
});
