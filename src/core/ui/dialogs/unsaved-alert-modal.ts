import { Component, inject } from '@angular/core';
import { kitElements } from '../../../kit/angular';
import { UnsavedChangesCheckService } from '../../state/editing/unsaved-changes-check-service';

/** Shows the question of `UnsavedChangesCheckService`, above any page. */
@Component({
  selector: 'app-unsaved-alert-modal',
  imports: [kitElements],
  template: `
    @if (unsavedChanges.isAsking()) {
      <vx-modal
        id="unsaved-changes-modal"
        type="alert"
        sticky
        visible
        tabindex="-1"
        label="Warning"
        modalWidth="320px"
        modalHeight="auto"
      >
        {{ unsavedChanges.text() }}
        <vx-button
          closes
          slot="footer"
          id="unsaved-cancel-button"
          label="Cancel"
          color="tertiary"
          (click)="unsavedChanges.answer(false)"
        />
        <vx-button
          slot="footer"
          id="unsaved-okay-button"
          label="Ok"
          color="secondary"
          (click)="unsavedChanges.answer(true)"
        />
      </vx-modal>
    }
  `,
  styles: `
    vx-modal {
      z-index: 1000;
    }
  `,
})
export class UnsavedAlertModalComponent {
  protected readonly unsavedChanges = inject(UnsavedChangesCheckService);
}
