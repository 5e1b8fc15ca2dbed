import { Component } from '@angular/core';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-custom-fields-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Other Details" section="customFields" />',
})
export class CustomFieldsViewEditComponent {}
