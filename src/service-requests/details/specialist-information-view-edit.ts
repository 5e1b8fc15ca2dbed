import { Component } from '@angular/core';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-specialist-information-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Specialist Information" [editor]="this" />',
})
export class SpecialistInformationViewEditComponent extends SectionEditor {
  readonly section = 'specialistInformation';
  readonly isSpecialistInformationFormTouched = this.isTouched;
}
