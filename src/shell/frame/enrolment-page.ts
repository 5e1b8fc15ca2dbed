import { Component } from '@angular/core';
import { UiKitModule } from '../../kit/angular';
import { EnrolmentComponent } from '../../users/enrolment';
import { UserIdentifierComponent } from './user-identifier';

/** The enrolment with its header. */
@Component({
  selector: 'app-enrolment-page',
  imports: [EnrolmentComponent, UiKitModule, UserIdentifierComponent],
  template: `
    <vx-page flat noPadding>
      <app-useridentifier slot="access" />
      <main class="page"><app-enrolluser /></main>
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
