import type { OrderFormSections } from '../core/records/order-forms';
import { areActiveSectionsValid } from './order-form-errors';

it('counts the marks of active sections alone', () => {
  const config = {
    orderingFacility: { sectionConfig: { isActive: true }, city: {}, language: null },
    patientInformation: { sectionConfig: { isActive: false }, city: {} },
  } as OrderFormSections;
  const isValid = (...marked: string[]) =>
    areActiveSectionsValid(config, { any: (keys) => marked.some((key) => keys!.includes(key)) });
  expect(isValid('patientInformation_city')).toBe(true);
  expect(isValid('patientInformation_city', 'orderingFacility_city')).toBe(false);
  expect(areActiveSectionsValid(undefined, { any: (keys) => !keys })).toBe(true);
});
