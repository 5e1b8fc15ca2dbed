import { Component, inject } from '@angular/core';
import type { Route } from '@angular/router';
import { LoginNavigationService } from '../core/session/login-navigation-service';
import { UiKitModule } from '../kit/angular';

/** Stands in for a page that is still to come, so that its address leads somewhere, and the user out again. */
@Component({
  selector: 'app-later-page',
  imports: [UiKitModule],
  template: `
    <vx-text size="body-1">This page is still to come.</vx-text>
    <vx-button label="Logout" color="secondary" (click)="navigation.signOut()" />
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
export class LaterPage {
  protected readonly navigation = inject(LoginNavigationService);
}

export const later = { component: LaterPage } satisfies Route;
