import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldDirective } from '../../core/ui/field-marks';
import { orderFormFieldId } from '../../order-forms/order-form-errors';
import { UiKitModule } from '../../kit/angular';
import type { CatalogueField } from '../../order-forms/order-form-fields';
import { ReadFieldComponent } from '../../core/ui/read-field';
import type { SectionEditor } from './section-editor';

/** The fields of a section, below its heading. */
@Component({
  selector: 'app-section-fields',
  imports: [FieldDirective, ReactiveFormsModule, ReadFieldComponent, UiKitModule],
  templateUrl: './section-fields.html',
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
    }
  `,
})
export class SectionFieldsComponent {
  readonly heading = input<string>();
  readonly editor = input.required<SectionEditor>();

  protected id({ section, key }: CatalogueField): string {
    return orderFormFieldId(section, key);
  }

  /** Texts that may be longer than their field. */
  protected isLong({ kind, key }: CatalogueField): boolean {
    return kind === 'notes' || (kind === 'text' && key !== 'phoneNumber');
  }
}
