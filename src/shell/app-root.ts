import { Component, DOCUMENT, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { filter } from 'rxjs';
import { environment } from '../core/environment';
import { AuthService } from '../core/session/auth-service';
import { AppInsightsService } from '../core/clients/app-insights-service';
import { ScreenMode } from '../core/state/frame/screen-mode';
import { SharedSignals } from '../core/state/frame/shared-signals';
import type { GlobalNotice } from '../core/state/frame/shared-signals';
import { OutdatedLists } from '../core/state/lists/outdated-lists';
import { UnsavedChangesCheckService } from '../core/state/editing/unsaved-changes-check-service';
import { UnsavedAlertModalComponent } from '../core/ui/dialogs/unsaved-alert-modal';
import { NoticeColumnComponent } from '../core/ui/notice-column';
import { OutdatedLineComponent } from '../core/ui/outdated-line';
import { NotificationElementComponent } from '../core/ui/notification-element';
import { kitElements } from '../kit/angular';
import { PushNotificationService } from '../notifications/push-notification-service';
import { AppLinks } from './frame/app-links';
import { ExpiredSignIn } from './frame/expired-sign-in';
import { IdleLogout } from './frame/idle-logout';
import { PageFocus } from './frame/page-focus';
import { ReturnedPage } from './frame/returned-page';
import { WebUpdate } from './frame/web-update';
import { isPublicPage } from '../core/state/frame/public-page';

interface TopNotice extends GlobalNotice {
  /** A push message. It arrives in the middle of other work, so it does not take the focus. */
  isPushed?: boolean;
}

/** The root component: the pages, and everything that can show above any of them. */
@Component({
  selector: 'app-root',
  imports: [
    NoticeColumnComponent,
    NotificationElementComponent,
    OutdatedLineComponent,
    RouterOutlet,
    kitElements,
    UnsavedAlertModalComponent,
  ],
  templateUrl: './app-root.html',
  styleUrl: './app-root.css',
  host: {
    '[class.outdated]': 'lists.since() !== undefined',
    '(window:focus)': 'signals.unreadNotificationCount$.next(true)',
    '(window:resize)': 'publishWidth()',
  },
})
export class AppRootComponent {
  private readonly document = inject(DOCUMENT);
  private readonly unsavedChanges = inject(UnsavedChangesCheckService);
  private readonly screen = inject(ScreenMode);
  protected readonly signals = inject(SharedSignals);
  protected readonly lists = inject(OutdatedLists);
  /** Push messages, and the notices that pages send through `globalNotification$`. */
  protected readonly topNotices = signal<readonly TopNotice[]>([]);
  protected readonly isLoading = toSignal(this.signals.loading$);
  protected readonly modalItems = toSignal(this.unsavedChanges.modalItems$);

  constructor() {
    this.publishWidth();
    inject(IdleLogout).start();
    inject(ExpiredSignIn).follow();
    inject(ReturnedPage).follow();
    inject(PageFocus).follow();
    this.followPushMessages(inject(PushNotificationService));
    inject(AppLinks).addAppOpenUrlForMobile();
    this.signals.globalNotification$.subscribe((notice) => this.show(notice));
    void inject(WebUpdate).checkForNewAppUpdate();
    this.loadGuidance();
    // Creating the service is enough: it starts by itself, some seconds after the page has loaded.
    inject(AppInsightsService);
  }

  protected publishWidth(): void {
    this.screen.setWidth(window.innerWidth);
  }

  protected answer(item: Parameters<UnsavedChangesCheckService['clearModalItem']>[0], isLeaving: boolean): void {
    this.unsavedChanges.clearModalItem(item, isLeaving);
  }

  protected close(notice: TopNotice): void {
    this.topNotices.update((all) => all.filter((shown) => shown !== notice));
    this.signals.serviceRequestNotificationCloseFlag$.next(true);
  }

  /**
   * Push messages stay until the user closes them. A page removes its notices by sending an invisible one; its errors
   * also go when it sends the next notice.
   */
  private show(notice: TopNotice): void {
    const isOver = ({ isPushed, type }: TopNotice): boolean =>
      !isPushed && !notice.isPushed && (!notice.isVisible || type.toLowerCase() === 'error');
    this.topNotices.update((all) => [...all.filter((shown) => !isOver(shown)), ...(notice.isVisible ? [notice] : [])]);
  }

  private followPushMessages(push: PushNotificationService): void {
    push.receiveMessage().subscribe(({ data }) => {
      const type = data.twi_title === 'Credential Expiration' ? 'warning' : 'confirmation';
      this.show({ isVisible: true, label: data.twi_title, msg: data.twi_body, type, isPushed: true });
      this.signals.unreadNotificationCount$.next(true);
    });
    inject(AuthService)
      .isAuthenticated$.pipe(filter((isSignedIn) => !isSignedIn))
      .subscribe(() => void push.unregisterPushNotifications());
  }

  private loadGuidance(): void {
    if (!environment.whatfixURL || isPublicPage()) return;
    const script = this.document.createElement('script');
    script.src = environment.whatfixURL;
    this.document.body.append(script);
  }
}
