import { type AfterViewInit, Component, inject, type TemplateRef, viewChild } from '@angular/core';
import type { Route } from '@angular/router';
import { LoginNavigationService } from '../core/session/login-navigation-service';
import { CommonService } from '../core/state/common-service';
import { SharedDataService } from '../core/state/shared-data-service';
import { UiKitModule } from '../kit/angular';

/** Stands in for a page that is still to come, so that its address leads somewhere, and the user out again. */
@Component({
  selector: 'app-later-page',
  imports: [UiKitModule],
  template: `
    <vx-text size="body-1">This page is still to come.</vx-text>
    <vx-button label="Logout" color="secondary" (click)="navigation.signOut()" />
    <ng-template #back>
      <vx-icon
        slot="left"
        id="back-button"
        button
        icon="arrow-left"
        aria-label="Back"
        (click)="common.triggerBackButtonClick()"
      />
    </ng-template>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: 1rem;
      padding: 1rem;
    }
  `,
})
export class LaterPage implements AfterViewInit {
  private readonly shared = inject(SharedDataService);
  private readonly back = viewChild.required<TemplateRef<unknown>>('back');
  protected readonly common = inject(CommonService);
  protected readonly navigation = inject(LoginNavigationService);

  /** Some pages give the phone's bar icons of their own, and without any there would be no way back. */
  ngAfterViewInit(): void {
    if (this.shared.mobileAccessBarSlot.state === null) this.shared.mobileAccessBarSlot.updateState(this.back());
  }
}

export const later = { component: LaterPage } satisfies Route;
