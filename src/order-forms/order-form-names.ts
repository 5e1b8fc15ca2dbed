import { Component, input, output } from '@angular/core';
import type { OrderForm } from '../core/records/order-forms';
import { kitElements } from '../kit/angular';

/** The names of order forms, to open one of them. */
@Component({
  selector: 'app-order-form-names',
  imports: [kitElements],
  template: `
    <div role="listbox" aria-label="Order forms">
      @for (form of forms(); track form.id) {
        <vx-menu-item
          labelRows="2"
          [id]="idOf()(form, $index)"
          [label]="form.name"
          [toggle]="false"
          [active]="form.id === openId()"
          (click)="picked.emit(form)"
        />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class OrderFormNamesComponent {
  readonly forms = input.required<readonly OrderForm[]>();
  readonly openId = input<string>();
  /** The id of an entry's element. */
  readonly idOf = input((form: OrderForm, _index: number) => form.id ?? '');
  readonly picked = output<OrderForm>();
}
