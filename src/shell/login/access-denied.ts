import { Component, inject } from '@angular/core';
import { LoginNavigationService, unauthorizedModal } from '../../core/session/login-navigation-service';
import { Overlays } from '../../core/state/frame/overlays';
import { kitElements } from '../../kit/angular';

/** Tells a user who may not enter why, and leaves only the way out. */
@Component({
  selector: 'app-access-denied',
  imports: [kitElements],
  template: `
    <vx-modal
      [id]="id"
      type="error"
      label="Access Denied"
      modalHeight="200px"
      modalWidth="320px"
      sticky
      [visible]="overlays.isOpen(id)"
    >
      {{ navigation.unauthorizedModalMsg() }}
      <vx-button slot="footer" id="okModalBtn" label="Ok" (click)="navigation.signOut()" />
    </vx-modal>
  `,
})
export class AccessDeniedComponent {
  protected readonly id = unauthorizedModal;
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly overlays = inject(Overlays);
}
