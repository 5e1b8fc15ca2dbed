import { Component, inject } from '@angular/core';
import { VendorSwitch } from '../../core/session/vendor-switch';
import { kitElements } from '../../kit/angular';
import { UserIdentifierComponent } from './user-identifier';

/** The frame around the enrolment pages, which a user has to finish before any other page of the organization opens. */
@Component({
  selector: 'app-enrolment-frame',
  imports: [kitElements, UserIdentifierComponent],
  providers: [VendorSwitch],
  template: `
    <vx-page flat noPadding>
      <app-useridentifier slot="access" />
      <main class="page">
        <vx-text id="organization" size="title-1">{{ vendors.workingLabel() }}</vx-text>
        <div class="content"><ng-content /></div>
      </main>
    </vx-page>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    .page {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    #organization {
      padding: 1rem 1rem 0;
    }
    .content {
      flex: 1;
      min-height: 0;
      overflow: auto;
    }
  `,
})
export class EnrolmentFrameComponent {
  protected readonly vendors = inject(VendorSwitch);

  constructor() {
    this.vendors.load().catch((error: unknown) => console.error(error));
  }
}
