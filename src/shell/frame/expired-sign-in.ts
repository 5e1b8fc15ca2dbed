import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { exhaustMap, filter, first, firstValueFrom, fromEvent, merge, startWith } from 'rxjs';
import { homeOf } from '../../core/records/homes';
import { AuthService } from '../../core/session/auth-service';
import { OtherTabs } from '../../core/state/stored/other-tabs';
import { OpenPages } from '../../core/state/editing/open-pages';
import { StoredState } from '../../core/state/stored/stored-state';
import { type NoticeItem, VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';

/**
 * Renews a sign-in that the backend does not take any more, and comes back to the same page. A page that would lose
 * changes stays: the user signs in beside it, and can then save.
 */
@Injectable({ providedIn: 'root' })
export class ExpiredSignIn {
  private readonly auth = inject(AuthService);
  private readonly stored = inject(StoredState);
  private readonly tabs = inject(OtherTabs);
  private readonly notices = inject(VxuiNotificationService);
  private readonly pages = inject(OpenPages);
  private readonly router = inject(Router);
  private readonly document = inject(DOCUMENT);

  follow(): void {
    this.auth.refused$.pipe(exhaustMap((token) => this.renew(token))).subscribe();
  }

  private async renew(token: string | null): Promise<void> {
    // One sign-in in front of the user is enough for all the tabs behind it.
    await firstValueFrom(
      fromEvent(this.document, 'visibilitychange').pipe(
        startWith(null),
        filter(() => !this.document.hidden),
      ),
    );
    if (!(await this.auth.isCurrent(token))) return;
    if (this.pages.areInUse()) await this.offerSignIn();
    else await this.auth.loginAgain(this.router.url).catch((error: unknown) => console.error(error));
  }

  /** Done when somebody has signed in, or the user has closed the notice: the next refused call then brings it back. */
  private async offerSignIn(): Promise<void> {
    const notice: NoticeItem = {
      label: 'Your sign-in has expired',
      messages: ['Nothing on this page is lost. Sign in in a new tab, come back and save your changes.'],
      type: 'error',
      action: { label: 'Sign in', run: () => this.openSignIn() },
    };
    this.notices.showCustomNotification(notice);
    await firstValueFrom(
      merge(
        this.tabs.news$.pipe(first(({ is }) => is === 'signedIn')),
        this.notices.notificationItems$.pipe(first((items) => !items.includes(notice))),
      ),
    );
    this.notices.clearNotificationItem(notice);
  }

  /** The first page would wait for its button to be pressed; the user's own asks for the sign-in by itself. */
  private openSignIn(): void {
    const user = this.stored.user();
    this.document.defaultView?.open((user && homeOf(user.role)) ?? '/');
  }
}
