import { Component } from '@angular/core';
import { Validators } from '@angular/forms';
import { AppConstants } from '../../core/records/app-constants';
import type { OrderFormControl } from '../../order-forms/order-form-field-controls';
import type { CatalogueField } from '../../order-forms/order-form-fields';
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

  override maxLength({ key }: CatalogueField): number | undefined {
    return key === 'city' ? AppConstants.NameLength : undefined;
  }

  /** Once the request is made, the notes are free and the e-mail address has only to be one. */
  protected override createControl(field: CatalogueField): OrderFormControl {
    const control = super.createControl(field);
    if (field.key === 'specialistNotes') control.clearValidators();
    if (field.key === 'email')
      control.setValidators([Validators.email, Validators.maxLength(AppConstants.EmailLength)]);
    return control;
  }
}
