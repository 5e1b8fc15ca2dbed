import { Component, input, output } from '@angular/core';
import { FieldDirective } from '../../core/ui/field-marks';
import { UiKitModule } from '../../kit/angular';
import type { CatalogueField } from '../../order-forms/order-form-fields';
import type { FieldValue } from './creation-record';

/** A field of a new request, as its order form wants it. */
export interface ShownField {
  readonly id: string;
  readonly field: CatalogueField;
  readonly label: string;
  readonly isRequired: boolean;
  readonly isEditable: boolean;
}

/** Draws a field by its kind, and tells what the user does with it. */
@Component({
  selector: 'app-order-field',
  imports: [FieldDirective, UiKitModule],
  template: `
    @let shown = field();
    @switch (shown.field.kind) {
      @case ('number') {
        <vx-input-number
          min="0"
          noClear
          [appField]="shown.id"
          [label]="shown.label"
          [max]="shown.field.max"
          [mandatory]="shown.isRequired"
          [readonly]="!shown.isEditable"
          [value]="value()"
          (userChange)="entered.emit($event && +$event)"
          (blur)="left.emit()"
        />
      }
      @case ('choice') {
        <vx-dropdown
          [appField]="shown.id"
          [label]="shown.label"
          [mandatory]="shown.isRequired"
          [readonly]="!shown.isEditable"
          [value]="text()"
          (userChange)="entered.emit($event)"
        >
          @for (option of shown.field.options; track option) {
            <vx-menu-item [label]="option" [value]="option" />
          }
        </vx-dropdown>
      }
      @case ('dialCode') {
        <vx-dropdown
          [appField]="shown.id"
          [label]="shown.label"
          [readonly]="!shown.isEditable"
          [value]="text()"
          (userChange)="entered.emit($event)"
        >
          @for (code of dialCodes(); track code) {
            <vx-menu-item [label]="code" [value]="code" />
          }
        </vx-dropdown>
      }
      @default {
        <vx-input-text
          noClear
          [textarea]="shown.field.kind === 'notes'"
          [appField]="shown.id"
          [label]="shown.label"
          [mandatory]="shown.isRequired"
          [readonly]="!shown.isEditable"
          [hint]="hint()"
          [value]="text()"
          (userChange)="entered.emit($event)"
          (blur)="left.emit()"
        />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class OrderFieldComponent {
  readonly field = input.required<ShownField>();
  readonly value = input<FieldValue>('');
  readonly hint = input<string>();
  readonly dialCodes = input<readonly string[]>([]);
  readonly entered = output<FieldValue>();
  /** The focus has left the field. */
  readonly left = output<void>();

  protected text(): string {
    return String(this.value());
  }
}
