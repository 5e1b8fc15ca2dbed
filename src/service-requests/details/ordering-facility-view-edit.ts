import { Component } from '@angular/core';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

@Component({
  selector: 'app-ordering-facility-view-edit',
  imports: [SectionFieldsComponent],
  template: '<app-section-fields heading="Ordering Facility" [editor]="this" />',
})
export class OrderingFacilityViewEditComponent extends SectionEditor {
  readonly section = 'orderingFacility';
  readonly isOrderingFacilityFormTouched = this.isTouched;
}
