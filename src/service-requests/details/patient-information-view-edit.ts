import { Component } from '@angular/core';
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
}
