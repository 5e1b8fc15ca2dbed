import { Component, computed, input, output } from '@angular/core';
import { kitElements } from '../kit/angular';
import type { FieldView } from './field-use';
import { OrderFieldComponent } from './order-field';

/** The fields of one section of an order form. A country code and its phone number stay together in one line. */
@Component({
  selector: 'app-order-fields',
  imports: [OrderFieldComponent, kitElements],
  template: `
    <vx-grid fitContent spacing="l">
      <!-- By the number, which may be there before its country code: the codes are loaded meanwhile. -->
      @for (place of places(); track place.at(-1)!.id) {
        <div
          col-s="12"
          [attr.columns]="span(place, columns())"
          [attr.col-m]="span(place, tabletColumns())"
          [class.telephone]="place.length > 1"
          [class.read]="place[0]!.mode !== 'edit'"
        >
          @for (view of place; track view.id) {
            <app-order-field
              [view]="view"
              [dialCodes]="dialCodes()"
              (entered)="entered.emit({ view, text: $event })"
              (left)="left.emit(view)"
            />
          }
        </div>
      }
    </vx-grid>
  `,
  styles: `
    :host {
      display: block;
    }
    vx-grid {
      row-gap: var(--fields-row-gap, 1.5rem);
    }
    .telephone {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      /* The gap between all fields, so that these stand in line with them. */
      gap: var(--fields-row-gap, 1.5rem) 1.5rem;
      align-items: start;
    }
    /* Phones show the label beside a read-only text, so each of the two fields needs the full width. */
    @media (max-width: 47.9375rem) {
      .telephone.read {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
})
export class OrderFieldsComponent {
  readonly views = input.required<readonly FieldView[]>();
  readonly dialCodes = input<readonly string[]>([]);
  /** How many of twelve columns a field takes. Notes may take more. */
  readonly columns = input(4);
  readonly notesColumns = input(4);
  /** The same on a tablet. Phones show one field in each line. */
  readonly tabletColumns = input(6);
  /** The new text of a field. */
  readonly entered = output<{ view: FieldView; text: string }>();
  /** The focus has left a field. */
  readonly left = output<FieldView>();

  protected readonly places = computed(() => {
    const places: FieldView[][] = [];
    for (const view of this.views()) {
      const before = places.at(-1);
      if (view.field.key === 'phoneNumber' && before?.[0]?.field.kind === 'dialCode') before.push(view);
      else places.push([view]);
    }
    return places;
  });

  /** Code and number take the place of two fields: in that of one, a number would be cut off. */
  protected span([first, number]: readonly FieldView[], columns: number): number {
    if (number) return Math.min(2 * columns, 12);
    return first?.field.kind === 'notes' ? Math.max(columns, this.notesColumns()) : columns;
  }
}
