import { Component } from '@angular/core';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-patient-information-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Patient Information" section="patientInformation" />',
})
export class PatientInformationViewEditComponent {}
