import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import { UnsavedWork } from '../../state/editing/unsaved-work';
import { UnsavedAlertModalComponent } from './unsaved-alert-modal';

/**
 * Asks whether edits may be lost, in the words that every page uses. With an edit session:
 * `<app-lost-edits-question [isVisible]="session.isAsking()" (answered)="session.answer($event)" />`
 */
@Component({
  selector: 'app-lost-edits-question',
  // The inner dialog takes over the id.
  host: { '[attr.id]': 'null' },
  imports: [UnsavedAlertModalComponent],
  template: `
    <app-unsaved-alert-modal
      label="Warning"
      [unsavedChangesMsg]="unsaved.question()"
      modalWidth="320px"
      modalHeight="200px"
      [id]="id()"
      [cancelId]="cancelId()"
      [okId]="okId()"
      [isVisible]="isVisible()"
      (ok)="answered.emit(true)"
      (cancel)="answered.emit(false)"
    />
  `,
})
export class LostEditsQuestionComponent {
  protected readonly unsaved = inject(UnsavedWork);

  readonly isVisible = input(false, { transform: booleanAttribute });
  readonly id = input('leaveCurrentFormModal');
  readonly cancelId = input('unsavedCancelButton');
  readonly okId = input('unsavedOkayButton');
  /** Whether they may be lost. */
  readonly answered = output<boolean>();
}
