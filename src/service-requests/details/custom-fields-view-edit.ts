import { Component } from '@angular/core';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-custom-fields-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Other Details" [editor]="this" />',
})
export class CustomFieldsViewEditComponent extends SectionEditor {
  readonly section = 'customFields';
  readonly isCustomFieldFormTouched = this.isTouched;
}
