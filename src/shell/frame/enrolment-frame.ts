import { Component, inject } from '@angular/core';
import { StoredState } from '../../core/state/stored/stored-state';
import { kitElements } from '../../kit/angular';
import { UserIdentifierComponent } from './user-identifier';

/** The header above whatever has to be finished before the application opens. */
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
    // A change of organization lets the page that was open be left unasked, and none of those that open from now on.
    inject(StoredState).tab.set('leaveUnsavedChanges', 'false');
  }
}
