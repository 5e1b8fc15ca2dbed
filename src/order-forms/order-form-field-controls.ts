import { Injectable } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import type { OrderFormFieldKey, OrderFormSectionKey } from '../core/records/order-forms';
import { type CatalogueField, orderFormSection } from './order-form-fields';

export type OrderFormControl = FormControl<string | null>;

/** Makes form controls that carry the rule of their field. Whether a field must be filled is up to the order form. */
@Injectable({ providedIn: 'root' })
export class OrderFormFieldControls {
  readonly getOrderingFacility_FacilityFormControl = this.maker('orderingFacility', 'facility');
  readonly getOrderingFacility_AddressFormControl = this.maker('orderingFacility', 'address');
  readonly getOrderingFacility_CityFormControl = this.maker('orderingFacility', 'city');
  readonly getOrderingFacility_ContactPersonFormControl = this.maker('orderingFacility', 'contactPerson');
  readonly getOrderingFacility_PhoneNumberFormControl = this.maker('orderingFacility', 'phoneNumber');
  readonly getOrderingFacility_EmailFormControl = this.maker('orderingFacility', 'email');
  readonly getOrderingFacility_LanguageFormControl = this.maker('orderingFacility', 'language');
  readonly getPatientInformation_PatientNameFormControl = this.maker('patientInformation', 'patientName');
  readonly getPatientInformation_AddressFormControl = this.maker('patientInformation', 'address');
  readonly getPatientInformation_CityFormControl = this.maker('patientInformation', 'city');
  readonly getPatientInformation_AgeFormControl = this.maker('patientInformation', 'age');
  readonly getPatientInformation_WeightFormControl = this.maker('patientInformation', 'weight');
  readonly getPatientInformation_PhoneNumberFormControl = this.maker('patientInformation', 'phoneNumber');
  readonly getPatientInformation_EmailFormControl = this.maker('patientInformation', 'email');
  readonly getPatientInformation_LanguageFormControl = this.maker('patientInformation', 'language');
  readonly getPatientInformation_PatientIDFormControl = this.maker('patientInformation', 'patientID');
  readonly getPatientRequirements_DrivingLicenseControl = this.maker('patientRequirements', 'drivingLicense');
  readonly getPatientRequirements_NationalIDCardControl = this.maker('patientRequirements', 'nationalIDCard');
  readonly getPatientRequirements_HealthInsuranceControl = this.maker('patientRequirements', 'healthInsurance');
  readonly getSpecialistInformation_ReferringPhysicianNameFormControl = this.maker(
    'specialistInformation',
    'referringPhysicianName',
  );
  readonly getSpecialistInformation_AddressFormControl = this.maker('specialistInformation', 'address');
  readonly getSpecialistInformation_CityFormControl = this.maker('specialistInformation', 'city');
  readonly getSpecialistInformation_PhoneNumberFormControl = this.maker('specialistInformation', 'phoneNumber');
  readonly getSpecialistInformation_EmailFormControl = this.maker('specialistInformation', 'email');
  readonly getSpecialistInformation_SpecialistNotes = this.maker('specialistInformation', 'specialistNotes');

  /** For any field of the catalogue, those without a name for their control too. */
  create({ kind, rule }: CatalogueField): OrderFormControl {
    return new FormControl(kind === 'number' ? null : '', [
      ...(rule ? [Validators.pattern(rule.pattern)] : []),
      ...(rule?.maxLength ? [Validators.maxLength(rule.maxLength)] : []),
    ]);
  }

  private maker(sectionKey: OrderFormSectionKey, fieldKey: OrderFormFieldKey): () => OrderFormControl {
    const field = orderFormSection(sectionKey).fields.find(({ key }) => key === fieldKey)!;
    return () => this.create(field);
  }
}
