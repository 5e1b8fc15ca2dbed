import { Component } from '@angular/core';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-patient-requirements-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Patient Requirements" section="patientRequirements" />',
})
export class PatientRequirementsViewEditComponent {}
