import { Component, inject } from '@angular/core';
import { StoredState } from '../../core/state/stored/stored-state';
import { kitElements } from '../../kit/angular';
import { UserIdentifierComponent } from './user-identifier';

/** The frame around the enrolment pages, which a user has to finish before any other page opens. */
@Component({
  selector: 'app-enrolment-frame',
  imports: [kitElements, UserIdentifierComponent],
  template: `
    <vx-page flat noPadding>
      <app-useridentifier slot="access" />
      <main class="page"><ng-content /></main>
    </vx-page>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    .page {
      height: 100%;
      overflow: auto;
    }
  `,
})
export class EnrolmentFrameComponent {
  constructor() {
    // Ask about unsaved changes again. The question was off only to leave the former page, for instance after a change
    // of organization.
    inject(StoredState).tab.set('leaveUnsavedChanges', 'false');
  }
}
