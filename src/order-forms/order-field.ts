import { Component, computed, input, output } from '@angular/core';
import { ReadFieldComponent } from '../core/ui/read-field';
import { kitElements } from '../kit/angular';
import type { FieldView } from './field-use';

/** The keyboards that phones show, by the keys of the fields. */
const keyboards: Readonly<Record<string, string | undefined>> = { phoneNumber: 'tel', email: 'email' };

/** Draws one field of an order form or a request, and tells what the user does with it. */
@Component({
  selector: 'app-order-field',
  imports: [ReadFieldComponent, kitElements],
  templateUrl: './order-field.html',
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class OrderFieldComponent {
  readonly view = input.required<FieldView>();
  readonly dialCodes = input<readonly string[]>([]);
  /** The new text. */
  readonly entered = output<string>();
  /** The focus has left the field. */
  readonly left = output<void>();

  protected readonly keyboards = keyboards;
  protected readonly options = computed(() => {
    const { field } = this.view();
    return field.kind === 'dialCode' ? this.dialCodes() : field.options;
  });
}
