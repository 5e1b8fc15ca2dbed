import { DOCUMENT, inject, Injectable } from '@angular/core';
import { IDLE_LOGOUT_TIMEOUT } from '../../core/records/app-constants';
import { OtherTabs } from '../../core/stored/other-tabs';
import { UnattendedPage } from '../../core/session/unattended-page';

/** How often a tab in use tells the others, in milliseconds. */
const interval = 60_000;

/** Covers the page when its user has neither moved the mouse nor clicked nor pressed a key in any tab for half a day. */
@Injectable({ providedIn: 'root' })
export class IdleLogout {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly tabs = inject(OtherTabs);
  private readonly page = inject(UnattendedPage);
  private userActivity: ReturnType<typeof setTimeout> | undefined;
  private toldAt = -Infinity;

  /** Adds the listeners by hand: in a template, every move of the mouse would make Angular check the page. */
  start(): void {
    for (const sign of ['mousemove', 'click', 'keydown']) {
      this.window.addEventListener(sign, () => this.refreshUserState());
    }
    this.tabs.news('active').subscribe(() => this.setIdleTimeout());
    this.setIdleTimeout();
  }

  private refreshUserState(): void {
    this.setIdleTimeout();
    if (Date.now() - this.toldAt < interval) return;
    this.toldAt = Date.now();
    this.tabs.tell('active');
  }

  private setIdleTimeout(): void {
    clearTimeout(this.userActivity);
    this.userActivity = setTimeout(() => this.page.hide(), IDLE_LOGOUT_TIMEOUT);
  }
}
