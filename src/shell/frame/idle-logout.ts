import { DOCUMENT, inject, Injectable } from '@angular/core';
import { IDLE_LOGOUT_TIMEOUT } from '../../core/records/app-constants';
import { LoginNavigationService } from '../../core/session/login-navigation-service';

/** Signs out whoever has neither moved the mouse nor clicked for half a day. */
@Injectable({ providedIn: 'root' })
export class IdleLogout {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly navigation = inject(LoginNavigationService);
  private userActivity: ReturnType<typeof setTimeout> | undefined;

  /** Listens by itself: through a template every move of the mouse would draw the application anew. */
  start(): void {
    this.window.addEventListener('mousemove', () => this.refreshUserState());
    this.window.addEventListener('click', () => this.refreshUserState());
    this.setIdleTimeout();
  }

  private refreshUserState(): void {
    clearTimeout(this.userActivity);
    this.setIdleTimeout();
  }

  private setIdleTimeout(): void {
    this.userActivity = setTimeout(() => this.logoutUser(), IDLE_LOGOUT_TIMEOUT);
  }

  private logoutUser(): void {
    this.window.alert('The session has expired due to inactivity. You will be logged out.');
    void this.navigation.signOut();
  }
}
