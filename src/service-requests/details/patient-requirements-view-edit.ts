import { Component } from '@angular/core';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-patient-requirements-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Patient Requirements" [editor]="this" />',
})
export class PatientRequirementsViewEditComponent extends SectionEditor {
  readonly section = 'patientRequirements';
  readonly isPatientRequirementsFormTouched = this.isTouched;
}
