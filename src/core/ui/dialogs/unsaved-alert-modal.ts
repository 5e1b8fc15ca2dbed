import {
  Component,
  type OutputEmitterRef,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { kitElements } from '../../../kit/angular';
import { Overlays } from '../../state/frame/overlays';

const defaultId = 'leaveCurrentFormModal';

/** Asks whether to leave a form and lose its changes. It opens by its flag, or by its id through `Overlays`. */
@Component({
  selector: 'app-unsaved-alert-modal',
  // The inner dialog takes over the id.
  host: { '[attr.id]': 'null' },
  imports: [kitElements],
  template: `
    <vx-modal
      type="alert"
      sticky
      tabindex="-1"
      [id]="id()"
      [visible]="isShown()"
      [label]="label()"
      [modalHeight]="modalHeight()"
      [modalWidth]="modalWidth()"
    >
      {{ ' ' + (unsavedChangesMsg() ?? '') + ' ' }}
      <vx-button closes slot="footer" [id]="cancelId()" label="Cancel" color="tertiary" (click)="answer(cancel)" />
      <vx-button slot="footer" [id]="okId()" label="Ok" color="secondary" (click)="answer(ok)" />
    </vx-modal>
  `,
  styles: `
    vx-modal {
      z-index: 1000;
    }
  `,
})
export class UnsavedAlertModalComponent {
  private readonly overlays = inject(Overlays);

  readonly isVisible = input(false, { transform: booleanAttribute });
  readonly id = input(defaultId);
  readonly cancelId = input('unsavedCancelButton');
  readonly okId = input('unsavedOkayButton');
  readonly label = input<string>();
  readonly unsavedChangesMsg = input<string>();
  readonly modalHeight = input<string>();
  readonly modalWidth = input<string>();
  readonly ok = output<void>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- the owners know it by this name; no element inside sends it
  readonly cancel = output<void>();

  private readonly isOpened = computed(() => this.overlays.isOpen(this.id()));
  /** An answer hides the dialog, even if the owner leaves `isVisible` set. Opening it by id shows it again. */
  protected readonly isShown = linkedSignal(() => this.isOpened() || this.isVisible());

  protected answer(answer: OutputEmitterRef<void>): void {
    // Owners that give the dialog an id of its own hide it themselves.
    if (this.id() === defaultId) {
      this.overlays.close(defaultId);
      this.isShown.set(false);
    }
    answer.emit();
  }
}
