import { Component, computed, input, output } from '@angular/core';
import { kitElements } from '../kit/angular';
import type { FieldView } from './field-use';
import { OrderFieldComponent } from './order-field';

/** The fields of one section of an order form. A phone number shares its place with the country code before it. */
@Component({
  selector: 'app-order-fields',
  imports: [OrderFieldComponent, kitElements],
  template: `
    <vx-grid fitContent spacing="l">
      @for (place of places(); track place[0]!.id) {
        <div
          col-s="12"
          [attr.columns]="place[0]!.field.kind === 'notes' ? notesColumns() : columns()"
          [attr.col-m]="tabletColumnsOf(place)"
          [class.pair]="place.length > 1"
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
    .pair {
      display: grid;
      /* A country code is short, but its label is not. */
      grid-template-columns: minmax(9rem, 2fr) minmax(0, 3fr);
      gap: 0.75rem;
      align-items: start;
    }
    .pair.read {
      grid-template-columns: minmax(5.5rem, 2fr) minmax(0, 3fr);
    }
    /* Phones show the label beside a read-only text, so each of the two fields needs the full width. */
    @media (max-width: 47.9375rem) {
      .pair.read {
        grid-template-columns: minmax(0, 1fr);
        gap: var(--fields-row-gap, 1.5rem);
      }
    }
  `,
})
export class OrderFieldsComponent {
  readonly views = input.required<readonly FieldView[]>();
  readonly dialCodes = input<readonly string[]>([]);
  /** How many of twelve columns a field takes. Notes may take others. */
  readonly columns = input(4);
  readonly notesColumns = input(4);
  /** The same on a tablet. Phones show one field in each line. */
  readonly tabletColumns = input(6);
  /** Whether a phone number shares the place of its country code. */
  readonly isPaired = input(true);
  /** The new text of a field. */
  readonly entered = output<{ view: FieldView; text: string }>();
  /** The focus has left a field. */
  readonly left = output<FieldView>();

  /** A number that is entered needs more room beside its country code than one that is read. */
  protected tabletColumnsOf([first, second]: readonly FieldView[]): number {
    const isWide = second ? second.mode !== 'read' : first?.field.kind === 'notes' && this.notesColumns() === 12;
    return isWide ? 12 : this.tabletColumns();
  }

  protected readonly places = computed(() => {
    const places: FieldView[][] = [];
    for (const view of this.views()) {
      const before = places.at(-1);
      if (this.isPaired() && view.field.key === 'phoneNumber' && before?.[0]?.field.kind === 'dialCode')
        before.push(view);
      else places.push([view]);
    }
    return places;
  });
}
