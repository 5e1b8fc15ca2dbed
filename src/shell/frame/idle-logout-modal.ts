import { Component, inject } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { kitElements } from '../../kit/angular';

/** Stands in place of a page with unsaved work whose user has been away for half a day. */
@Component({
  selector: 'app-idle-logout-modal',
  imports: [kitElements],
  template: `
    <!-- eslint-disable-next-line orvanta/way-out -- only a new sign-in leads back to the page -->
    <vx-modal
      id="idle-logout-modal"
      type="alert"
      sticky
      visible
      tabindex="-1"
      label="Your sign-in has expired"
      modalWidth="360px"
      modalHeight="auto"
    >
      <p>The session has expired due to inactivity. You will be logged out.</p>
      <p>Nothing on this page is lost. Sign in in a new tab, come back and save your changes.</p>
      <vx-button slot="footer" label="Ok" (click)="auth.logoutInNewTab()" />
    </vx-modal>
  `,
})
export class IdleLogoutModalComponent {
  protected readonly auth = inject(AuthService);
}
