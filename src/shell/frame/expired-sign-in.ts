import { Component, DOCUMENT, inject, type TemplateRef, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { exhaustMap, filter, first, firstValueFrom, fromEvent, merge, startWith } from 'rxjs';
import { homeOf } from '../../core/records/homes';
import { AuthService } from '../../core/session/auth-service';
import { OtherTabs } from '../../core/state/other-tabs';
import { StoredState } from '../../core/state/stored-state';
import { type NoticeItem, VxuiNotificationService } from '../../core/state/vxui-notification-service';
import { UiKitModule } from '../../kit/angular';
import { OpenPages } from '../guards/open-pages';

/**
 * Renews a sign-in that the backend does not take any more, and comes back to the same page. A page that would lose
 * changes stays: the user signs in beside it, and can then save.
 */
@Component({
  selector: 'app-expired-sign-in',
  imports: [UiKitModule],
  template: `
    <ng-template #signIn>
      <vx-button id="sign-in-again" label="Sign in" color="secondary" size="max-content" (click)="openSignIn()" />
    </ng-template>
  `,
})
export class ExpiredSignInComponent {
  private readonly auth = inject(AuthService);
  private readonly stored = inject(StoredState);
  private readonly tabs = inject(OtherTabs);
  private readonly notices = inject(VxuiNotificationService);
  private readonly pages = inject(OpenPages);
  private readonly router = inject(Router);
  private readonly document = inject(DOCUMENT);
  private readonly button = viewChild.required<TemplateRef<unknown>>('signIn');

  constructor() {
    this.auth.refused$
      .pipe(
        exhaustMap((token) => this.renew(token)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected openSignIn(): void {
    const user = this.stored.user();
    // The first page would wait for its button to be pressed; this one asks for the sign-in by itself.
    this.document.defaultView?.open((user && homeOf(user.role)) ?? '/');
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
    if (this.pages.haveChanges()) await this.offerSignIn();
    else await this.auth.loginAgain(this.router.url);
  }

  /** Done when somebody has signed in, or the user has closed the notice: the next refused call then brings it back. */
  private async offerSignIn(): Promise<void> {
    const notice: NoticeItem = {
      label: 'Your sign-in has expired',
      messages: ['Nothing on this page is lost. Sign in in a new tab, come back and save your changes.'],
      type: 'error',
      slot: this.button(),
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
}
