import { afterRenderEffect, ApplicationRef, Directive, ElementRef, inject, Injector, input } from '@angular/core';
import type { VxButton } from '../../../kit/foundation/button/vx-button';
import { firstFault, leadToFirst } from '../../state/editing/first-fault';
import { VxuiNotificationService } from '../../state/frame/vxui-notification-service';
import { refuseTexts } from './refused-texts';

/** What the directive needs of an edit session, or of another form. */
interface Edit {
  /** The faults by the ids of their fields. */
  faults(): ReadonlyMap<string, string>;
  /** Shows all faults and leads to the first. If missing, the directive leads there itself. */
  refuses?(): void;
  isEditing?(): boolean;
  isBusy?(): boolean;
  isChanged?(): boolean;
}

/**
 * For the button that saves an edit. While it is disabled it tells the reason, and a press leads to the first fault.
 * `<vx-button label="Save" [appSaves]="session" [disabled]="…" (click)="session.save()" />`
 */
@Directive({
  selector: 'vx-button[appSaves]',
  host: { '(refused)': 'explain()', '(pointerenter)': 'tell()', '(focus)': 'tell()' },
})
export class SavesDirective {
  readonly appSaves = input.required<Edit>();

  private readonly injector = inject(Injector);
  private readonly notices = inject(VxuiNotificationService);
  private readonly button = inject<ElementRef<VxButton>>(ElementRef).nativeElement;

  constructor() {
    // A finger leaves the field only at the end of its tap, and the click follows before the page is drawn: what was typed
    // has not enabled the button yet. In the capture phase, to run before the button looks whether it is disabled.
    const app = inject(ApplicationRef);
    this.button.addEventListener('click', () => this.button.disabled && app.tick(), { capture: true });
    refuseTexts(this.button);
    afterRenderEffect(() => this.tell());
  }

  /** Reads the reason anew: it contains labels of fields, which the page may have drawn since. */
  protected tell(): void {
    this.button.reason = this.reason();
  }

  protected explain(): void {
    const edit = this.appSaves();
    if (edit.refuses) edit.refuses();
    else leadToFirst(edit.faults(), this.injector, (text) => this.notices.showErrorNotification(text, 'Error', 'long'));
  }

  private reason(): string | undefined {
    const edit = this.appSaves();
    if (edit.isEditing?.() === false || edit.isBusy?.()) return undefined;
    return (
      firstFault(edit.faults())?.text ?? (edit.isChanged?.() === false ? 'Nothing has been changed yet' : undefined)
    );
  }
}
