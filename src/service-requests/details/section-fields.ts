import { Component, input } from '@angular/core';
import { UiKitModule } from '../../kit/angular';
import { OrderFieldComponent } from '../../order-forms/order-field';
import type { SectionEditor } from './section-editor';

/** The fields of a section, below its heading. */
@Component({
  selector: 'app-section-fields',
  imports: [OrderFieldComponent, UiKitModule],
  template: `
    @if (heading()) {
      <vx-text size="title-2" color="secondary" role="heading" aria-level="3">{{ heading() }}</vx-text>
    }
    <vx-grid fitContent spacing="l">
      @for (view of editor().views(); track view.id) {
        @let isNote = view.field.kind === 'notes';
        <app-order-field
          col-s="12"
          [attr.columns]="isNote ? 12 : view.mode === 'read' ? 4 : 6"
          [attr.col-m]="view.mode === 'edit' ? null : isNote ? 12 : 6"
          [view]="view"
          [dialCodes]="editor().dialCodes()"
          (entered)="editor().change(view.field, $event)"
          (left)="editor().leave(view.field)"
        />
      }
    </vx-grid>
  `,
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
}
