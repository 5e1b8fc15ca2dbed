import { Component } from '@angular/core';
import { UiKitModule } from '../../kit/angular';
import { LaterPage } from '../later-page';
import { UserIdentifierComponent } from './user-identifier';

/** The enrolment with its header. */
@Component({
  selector: 'app-enrolment-page',
  imports: [LaterPage, UiKitModule, UserIdentifierComponent],
  template: `
    <vx-page flat noPadding>
      <app-useridentifier slot="access" />
      <main class="page"><app-later-page /></main>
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
export class EnrolmentPage {}
