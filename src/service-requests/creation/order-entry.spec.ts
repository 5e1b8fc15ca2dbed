import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { OrderForm, OrderFormField } from '../../core/records/order-forms';
import { FieldMarks } from '../../core/ui/field-marks';
import { OrderEntry } from './order-entry';

const active = (settings: Partial<OrderFormField> = {}) => ({ isActive: true, ...settings }) as OrderFormField;
const sectionConfig = { name: '', isActive: true };
const orderForm = {
  facilityLocation: { latitude: 1, longitude: 2, address: 'Harbour 1', timeZoneInfo: { id: 'Europe/Berlin' } },
  sections: {
    orderingFacility: {
      sectionConfig,
      address: active({ value: 'Harbour 1', isRequired: true }),
      phoneNumber: active({ isActive: false }),
      countryCode: active(),
    },
    appointmentDetail: { sectionConfig, startDate: active({ isRequired: true }), additionalNotes: active() },
    patientInformation: { sectionConfig, patientName: active({ isRequired: true }), countryCode: active() },
    customFields: { sectionConfig, field1: active({ fieldName: 'Room' }), field2: active({ fieldName: '' }) },
  },
} as unknown as OrderForm;

describe('the entry of an order form', () => {
  const dialCodes = signal<readonly string[]>([]);

  function create() {
    TestBed.configureTestingModule({ providers: [FieldMarks] });
    const marks = TestBed.inject(FieldMarks);
    const entry = TestBed.runInInjectionContext(() => new OrderEntry(signal(orderForm), dialCodes));
    const fields = () => entry.sections().flatMap((section) => section.fields);
    fields().forEach(({ id }) => marks.add(id));
    const field = (id: string) => fields().find((shown) => shown.id === id)!;
    return { entry, marks, fields, field };
  }

  it('shows the active fields, and codes of countries only beside a phone number and when they are known', () => {
    const { fields } = create();
    const labels = () => fields().map(({ label }) => label);
    expect(labels()).toEqual(['Address', 'Additional Notes', 'Patient Name', 'Room', 'field2']);
    dialCodes.set(['+49']);
    expect(labels()).toEqual(['Address', 'Additional Notes', 'Patient Name', 'Country Code', 'Room', 'field2']);
  });

  it('tells what is wrong with a value once it is complete, and that one is missing at once', () => {
    const { entry, marks, field } = create();
    const name = field('patientInformation_patientName');
    const note = field('appointmentDetail_additionalNotes_0');
    const enter = (shown: typeof name, value: string) => (entry.enter(shown, value), marks.message(shown.id));
    entry.leave(name);
    expect(marks.any()).toBe(false);
    expect(enter(name, 'R2')).toBeUndefined();
    entry.leave(name);
    expect(marks.message(name.id)).toBe('Please enter a valid patient name');
    expect(enter(name, 'R2 D')).toBe('Please enter a valid patient name');
    expect(enter(name, 'Ann')).toBeUndefined();
    expect(enter(name, ' ')).toBe('This is a mandatory field');
    expect(enter(note, '<b>')).toBe('Please enter a valid note');
    expect(entry.validate()).toBe(false);
  });

  it('counts as changed only what differs from the order form', () => {
    const { entry, field } = create();
    const address = field('orderingFacility_address');
    expect(entry.isChanged()).toBe(false);
    entry.enter(address, 'Harbour 2');
    expect(entry.isChanged()).toBe(true);
    entry.enter(address, 'Harbour 1');
    expect(entry.isChanged()).toBe(false);
    entry.appointments.update(([first]) => [{ ...first, shiftBasedStartDate: '03/11/2026' }]);
    expect(entry.isChanged()).toBe(false);
    entry.appointments.update(([first]) => [{ ...first, startDate: '03/11/2026' }]);
    expect(entry.isChanged()).toBe(true);
  });

  it('follows the map, and keeps the zone of a point that comes without one', () => {
    const { entry, field } = create();
    const address = field('orderingFacility_address');
    entry.setFacility({ lat: 3, long: 4, address: 'Ring 2' });
    expect(entry.value(address.field)).toBe('Ring 2');
    expect(entry.facilityLocation()).toMatchObject({
      latitude: 3,
      longitude: 4,
      timeZoneInfo: { id: 'Europe/Berlin' },
    });
    expect(orderForm.facilityLocation.latitude).toBe(1);
  });
});
