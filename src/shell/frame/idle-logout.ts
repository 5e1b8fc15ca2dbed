import { DOCUMENT, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { IDLE_LOGOUT_TIMEOUT } from '../../core/records/app-constants';
import { UnsavedWork } from '../../core/state/editing/unsaved-work';
import { isPhoneApp } from '../../core/state/frame/device';
import { OtherTabs } from '../../core/state/stored/other-tabs';
import { StoredState } from '../../core/state/stored/stored-state';
import { AuthService } from '../../core/session/auth-service';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { UnattendedPage } from '../../core/session/unattended-page';

/** How often a tab in use tells the others, in milliseconds. */
const interval = 60_000;

/** How long what other tabs have stored may take to arrive once an alert no longer holds up this one, in milliseconds. */
const delay = 500;

/**
 * Signs out a user who has neither moved the mouse nor clicked nor pressed a key in any tab for half a day. A page with
 * unsaved work is hidden instead, until the same person has signed in again.
 */
@Injectable({ providedIn: 'root' })
export class IdleLogout {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly navigation = inject(LoginNavigationService);
  private readonly auth = inject(AuthService);
  private readonly stored = inject(StoredState);
  private readonly isSignedIn = toSignal(this.auth.isAuthenticated$);
  private readonly tabs = inject(OtherTabs);
  private readonly unsaved = inject(UnsavedWork);
  private readonly page = inject(UnattendedPage);
  private userActivity: ReturnType<typeof setTimeout> | undefined;
  private toldAt = -Infinity;

  /** Adds the listeners by hand: in a template, every move of the mouse would make Angular check the page. */
  start(): void {
    for (const sign of ['mousemove', 'click', 'keydown']) {
      this.window.addEventListener(sign, () => this.refreshUserState());
    }
    this.tabs.news$.pipe(filter(({ is }) => is === 'active')).subscribe(() => this.setIdleTimeout());
    this.setIdleTimeout();
  }

  private refreshUserState(): void {
    this.setIdleTimeout();
    if (Date.now() - this.toldAt < interval) return;
    this.toldAt = Date.now();
    this.tabs.tell({ is: 'active' });
  }

  private setIdleTimeout(): void {
    clearTimeout(this.userActivity);
    this.userActivity = setTimeout(() => void this.logoutUser(), IDLE_LOGOUT_TIMEOUT);
  }

  private async logoutUser(): Promise<void> {
    // Customers who return to their link the day after must find it as they have left it.
    if (!this.isSignedIn()) return;
    // The phone app has only one window.
    if (this.unsaved.exists() && !isPhoneApp()) {
      this.page.hide();
      return;
    }
    const token = await this.stored.get('token');
    this.window.alert('The session has expired due to inactivity. You will be logged out.');
    await new Promise((resolve) => setTimeout(resolve, delay));
    // Somebody may have signed in anew in another window while this one waited for its answer.
    if (await this.auth.isCurrent(token)) await this.navigation.signOut();
  }
}
