import { Component, DestroyRef, ElementRef, inject } from '@angular/core';
import { VendorSwitch } from '../../core/session/vendor-switch';
import { type Cover, Covers } from '../../core/state/frame/covers';
import { StoredState } from '../../core/state/stored/stored-state';
import { kitElements } from '../../kit/angular';
import { wayOut } from '../../kit/overlays/layers/way-out';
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
    // Ask about unsaved changes again. The question was off only to leave the former page, for instance after a change
    // of organization.
    inject(StoredState).tab.set('leaveUnsavedChanges', 'false');
    this.coverWayIn();
  }

  /**
   * What lies before these pages is the identity provider, where users would seem to be signed out, or an organization
   * that they have left. So Back is "Cancel" here.
   */
  private coverWayIn(): void {
    const covers = inject(Covers);
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const cover: Cover = { leave: () => wayOut(element.querySelector('main')!)?.click() };
    covers.enter(cover);
    inject(DestroyRef).onDestroy(() => covers.remove(cover));
  }
}
