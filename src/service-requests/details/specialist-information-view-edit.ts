import { Component } from '@angular/core';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-specialist-information-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Specialist Information" section="specialistInformation" />',
})
export class SpecialistInformationViewEditComponent {}
