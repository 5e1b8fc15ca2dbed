import { NgTemplateOutlet } from '@angular/common';
import { afterEveryRender, Component, DOCUMENT, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { filter } from 'rxjs';
import { environment } from '../core/environment';
import { AuthService } from '../core/session/auth-service';
import { CommonService } from '../core/state/common-service';
import { MenuService } from '../core/state/menu-service';
import type { GlobalNotice } from '../core/state/shared-signals';
import { UnsavedChangesCheckService } from '../core/state/unsaved-changes-check-service';
import { VxuiNotificationService } from '../core/state/vxui-notification-service';
import { UnsavedAlertModalComponent } from '../core/ui/dialogs/unsaved-alert-modal';
import { NotificationElementComponent } from '../core/ui/notification-element';
import { UiKitModule } from '../kit/angular';
import { PushNotificationService } from '../notifications/push-notification-service';
import { AppLinks } from './frame/app-links';
import { ExpiredSignInComponent } from './frame/expired-sign-in';
import { IdleLogout } from './frame/idle-logout';
import { WebUpdate } from './frame/web-update';

/** Holds the pages and whatever may show above every one of them. It lives as long as the application. */
@Component({
  selector: 'app-root',
  imports: [
    ExpiredSignInComponent,
    NgTemplateOutlet,
    NotificationElementComponent,
    RouterOutlet,
    UiKitModule,
    UnsavedAlertModalComponent,
  ],
  templateUrl: './app-root.html',
  styleUrl: './app-root.css',
  host: { '(window:focus)': 'common.unreadNotificationCount$.next(true)', '(window:resize)': 'publishWidth()' },
})
export class AppRootComponent {
  private readonly document = inject(DOCUMENT);
  private readonly menu = inject(MenuService);
  private readonly unsavedChanges = inject(UnsavedChangesCheckService);
  protected readonly common = inject(CommonService);
  protected readonly notices = inject(VxuiNotificationService);
  /** At the top of the page: the last push message, or what a screen wants to tell. */
  protected readonly topNotice = signal<GlobalNotice | undefined>(undefined);
  protected readonly isLoading = toSignal(this.common.loading$);
  protected readonly notificationItems = toSignal(this.notices.notificationItems$);
  protected readonly noticesTop = signal(0);
  protected readonly modalItems = toSignal(this.unsavedChanges.modalItems$);

  constructor() {
    this.publishWidth();
    this.initializeAccessBar();
    inject(IdleLogout).start();
    this.followPushMessages(inject(PushNotificationService));
    inject(AppLinks).addAppOpenUrlForMobile();
    this.common.globalNotification$.subscribe((notice) => this.topNotice.set(notice));
    void inject(WebUpdate).checkForNewAppUpdate();
    this.loadGuidance();
    afterEveryRender(() => this.addTopMargin());
  }

  initializeAccessBar(): void {
    this.menu.initializeAccessBar();
  }

  protected publishWidth(): void {
    this.common.screenWidth$.next(window.innerWidth);
  }

  protected answer(item: Parameters<UnsavedChangesCheckService['clearModalItem']>[0], isLeaving: boolean): void {
    this.unsavedChanges.clearModalItem(item, isLeaving);
  }

  private followPushMessages(push: PushNotificationService): void {
    push.receiveMessage().subscribe(({ data }) => {
      const type = data.twi_title === 'Credential Expiration' ? 'warning' : 'confirmation';
      this.topNotice.set({ isVisible: true, label: data.twi_title, msg: data.twi_body, type });
      this.common.unreadNotificationCount$.next(true);
    });
    inject(AuthService)
      .isAuthenticated$.pipe(filter((isSignedIn) => !isSignedIn))
      .subscribe(() => void push.unregisterPushNotifications());
  }

  /** Below the list of push messages while that is open. */
  private addTopMargin(): void {
    const list = this.document.getElementById('notifications-list-element');
    if (list) this.noticesTop.set(list.hasAttribute('visible') ? list.offsetHeight + 50 : 0);
  }

  private loadGuidance(): void {
    if (!environment.whatfixURL) return;
    const script = this.document.createElement('script');
    script.src = environment.whatfixURL;
    this.document.body.append(script);
  }
}
