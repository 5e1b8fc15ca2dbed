import { Component, input, model, output } from '@angular/core';
import { kitElements } from '../../../kit/angular';

/** Asks before something is sent again that may have arrived, where the service would take it for something new. */
@Component({
  selector: 'app-once-more-modal',
  imports: [kitElements],
  template: `
    <vx-modal
      id="onceMore"
      [label]="label()"
      icon="warning"
      sticky
      modalWidth="360px"
      modalHeight="auto"
      [visible]="isOpen()"
    >
      <p>{{ doubt() }}.</p>
      <p>Are you sure that you want to {{ label().toLowerCase() }}?</p>
      <vx-button closes slot="footer" label="No" color="secondary" (click)="isOpen.set(false)" />
      <vx-button slot="footer" label="Yes" (click)="isOpen.set(false); agreed.emit()" />
    </vx-modal>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin: 0 0 0.75rem;
    }
  `,
})
export class OnceMoreModalComponent {
  /** "Order once more" */
  readonly label = input.required<string>();
  /** What is known of the first time. */
  readonly doubt = input<string>();
  readonly isOpen = model(false);
  readonly agreed = output();
}
