import { signal } from '@angular/core';
import type { OrderForm, OrderFormField } from '../../core/records/order-forms';
import type { LinkedProcedure } from '../../core/records/procedures';
import type { SelectedCoordinate } from '../../maps/map-service';
import { OrderEntry } from './order-entry';

const active = (settings: Partial<OrderFormField> = {}) => ({ isActive: true, ...settings }) as OrderFormField;
const sectionConfig = { name: '', isActive: true };
const orderForm = {
  facilityLocation: { latitude: 1, longitude: 2, address: 'Harbour', timeZoneInfo: { id: 'Europe/Berlin' } },
  sections: {
    orderingFacility: {
      sectionConfig,
      address: active({ value: 'Harbour 1', isRequired: true }),
      facility: active({ value: 'Harbour Clinic', isRequired: true }),
      city: active({ value: 'Berlin' }),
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
    const entry = new OrderEntry(signal(orderForm), dialCodes);
    const fields = () => entry.sections().flatMap((section) => section.fields);
    const field = (id: string) => fields().find((view) => view.id === id)!;
    return { entry, fields, field };
  }

  it('shows the active fields, and codes of countries only beside a phone number and when they are known', () => {
    const { fields } = create();
    const labels = () => fields().map(({ label }) => label);
    expect(labels()).toEqual(['Facility', 'Address', 'City', 'Additional Notes', 'Patient Name', 'Room', 'field2']);
    dialCodes.set(['+49']);
    expect(labels()).toContain('Country Code');
  });

  it('tells what is wrong with a value once it is complete, and that one is missing at once', () => {
    const { entry, field } = create();
    const name = field('patientInformation_patientName');
    const note = field('appointmentDetail_additionalNotes_0');
    const fault = ({ id }: typeof name) => field(id).fault;
    const enter = (view: typeof name, text: string) => (entry.enter(view, text), fault(view));
    entry.leave(name);
    expect(fault(name)).toBeUndefined();
    expect(enter(name, 'R2')).toBeUndefined();
    entry.leave(name);
    expect(fault(name)).toBe('Please enter a valid patient name. It cannot contain "2".');
    expect(enter(name, 'R2 D')).toBe('Please enter a valid patient name. It cannot contain "2".');
    expect(enter(name, 'Ann')).toBeUndefined();
    expect(enter(name, ' ')).toBe('This is a mandatory field');
    expect(enter(note, '<b>')).toBe('Please enter a valid note. It cannot contain "<" or ">".');
    expect(entry.validate().size).toBeGreaterThan(0);
    enter(name, 'Ann');
    enter(note, '');
    expect(entry.validate().size).toBe(0);
    // Nobody has been in the field.
    expect([...create().entry.validate().keys()]).toEqual([name.id]);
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

  it('takes the place that is picked on the map as it is, and keeps a typed address until then', () => {
    const { entry, field } = create();
    const address = () => field('orderingFacility_address');
    const given = { lat: 1, long: 2, address: 'Port 1', isGiven: true };
    entry.setFacility(given);
    expect(address().text).toBe('Harbour 1');
    entry.enter(address(), 'Harbour 1a');
    entry.setFacility(given);
    expect(address().text).toBe('Harbour 1a');
    expect(entry.facilityLocation()?.lastTimeUpdatedLocation).toBeTruthy();
    entry.setFacility({ lat: 3, long: 4, address: 'Smith & Sons, Ring 2' });
    entry.leave(address());
    expect(address()).toMatchObject({ text: 'Smith & Sons, Ring 2', fault: undefined });
    expect(field('orderingFacility_facility').text).toBe('Harbour Clinic');
    entry.setFacility({ lat: 3, long: 4, address: 'Ring 2', typedAddress: 'Ring 2, back door' });
    expect([address().text, entry.isAddressApart()]).toEqual(['Ring 2, back door', true]);
    // The zone stays where the point comes without one.
    expect(entry.facilityLocation()).toMatchObject({
      latitude: 3,
      longitude: 4,
      timeZoneInfo: { id: 'Europe/Berlin' },
    });
    expect(orderForm.facilityLocation.latitude).toBe(1);
  });

  it('follows an order form that is changed meanwhile, and keeps what was entered', () => {
    const procedure = (name: string) => ({ procedureId: name, procedureName: name, parentHierarchy: name });
    const [knee, hand, foot] = ['Knee', 'Hand', 'Foot'].map(procedure) as [LinkedProcedure, ...LinkedProcedure[]];
    const { entry, field } = create();
    entry.enter(field('patientInformation_patientName'), 'Ann Lee');
    entry.enter(field('orderingFacility_city'), 'Altona');
    entry.enter(field('customFields_field1'), '12');
    entry.procedures.set([knee, hand!, foot!]);
    const now = structuredClone(orderForm);
    now.procedures = [knee, hand!];
    now.orderFormConfig = {
      serviceRequestDurationType: { procedureBasedRequest: false, shiftBasedRequest: true },
    } as never;
    now.sections.orderingFacility!.city = active({ value: 'Hamburg', isEditable: false });
    now.sections.customFields!.field1!.isActive = false;
    now.sections.patientInformation!.age = active();
    expect(entry.renew(now, new Set(['Knee', 'Foot']))).toEqual([
      'Hand and Foot can no longer be chosen.',
      'Meanwhile the duration was changed to shift-based.',
      'Meanwhile the city was changed to Hamburg.',
      'Meanwhile the room was removed.',
      'Meanwhile the age was added.',
    ]);
    expect(field('patientInformation_patientName').text).toBe('Ann Lee');
    expect(entry.procedures()).toEqual([knee]);
    expect(entry.renew(structuredClone(now))).toEqual([]);
  });

  it('goes to the present place of an order form, but not if the user has picked another one', () => {
    const now = structuredClone(orderForm);
    now.facilityLocation.latitude = 7;
    const latitude = (report?: SelectedCoordinate) => {
      const { entry } = create();
      if (report) entry.setFacility(report);
      entry.renew(now);
      return entry.entered().facilityLocation.latitude;
    };
    expect([latitude(), latitude({ lat: 3, long: 4, address: 'Ring 2' })]).toEqual([7, 3]);
  });
});
