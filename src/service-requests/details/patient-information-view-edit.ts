import { Component, computed } from '@angular/core';
import { type CatalogueField, orderFormSection } from '../../order-forms/order-form-fields';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-patient-information-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Patient Information" [editor]="this" />',
})
export class PatientInformationViewEditComponent extends SectionEditor {
  readonly section = 'patientInformation';
  readonly isPatientInformationFormTouched = this.isTouched;

  /** Age and weight follow the name here. */
  override readonly fields = computed(() => {
    const { fields } = orderFormSection(this.section);
    const first = ['patientName', 'age', 'weight'].map((name) => fields.find(({ key }) => key === name)!);
    return [...first, ...fields.filter((field) => !first.includes(field))];
  });

  override label(field: CatalogueField, mode: 'read' | 'edit'): string {
    return mode === 'read' && field.key === 'patientID' ? 'PatientID' : super.label(field, mode);
  }
}
