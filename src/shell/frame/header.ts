import { Component, computed, inject } from '@angular/core';
import { Location } from '@angular/common';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { homeOf } from '../../core/records/homes';
import { VendorFeature } from '../../core/records/users';
import { type LoggedInUser, StoredState } from '../../core/state/stored/stored-state';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { Device } from '../../core/state/frame/device';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { FeatureService } from '../../core/state/stored/feature-service';
import { HeaderNavigationLogicService } from '../../core/session/header-navigation-logic-service';
import { Overlays } from '../../core/state/frame/overlays';
import { kitElements } from '../../kit/angular';
import { PushNotificationService } from '../../notifications/push-notification-service';
import { injectUnreadBadge } from '../../notifications/unread-count';
import { AdministratorHomeComponent } from './administrator-home';
import { HeaderDrawerComponent } from './header-drawer';
import { HeaderSettingsComponent } from './header-settings';
import { HelpLinks } from './help-links';
import { HelpMenuComponent } from './help-menu';
import { NotificationsBellComponent } from './notifications-bell';
import { PhoneBarComponent } from './phone-bar';
import { ProfileMenuComponent } from './profile-menu';
import { RequesterTitleBarComponent } from './requester-title-bar';
import { SignedInUser } from './signed-in-user';
import { VendorSwitch } from '../../core/session/vendor-switch';

/**
 * The frame around the pages of every role. The page stands in one place whatever the width: what has been typed into
 * it survives the turn of a tablet. Health specialists have a frame of their own, which is a page to this one.
 */
@Component({
  selector: 'app-header',
  imports: [
    RouterOutlet,
    kitElements,
    AdministratorHomeComponent,
    HeaderDrawerComponent,
    HeaderSettingsComponent,
    HelpMenuComponent,
    NotificationsBellComponent,
    PhoneBarComponent,
    ProfileMenuComponent,
    RequesterTitleBarComponent,
  ],
  providers: [SignedInUser, VendorSwitch, HelpLinks],
  templateUrl: './header.html',
  styleUrl: './header.css',
})
export class HeaderComponent {
  protected readonly screen = inject(ScreenMode);
  private readonly device = inject(Device);
  protected readonly signals = inject(SharedSignals);
  private readonly features = inject(FeatureService);
  private readonly navigation = inject(HeaderNavigationLogicService);
  private readonly push = inject(PushNotificationService);
  private readonly router = inject(Router);
  private readonly stored = inject(StoredState);
  protected readonly user = inject(SignedInUser);
  protected readonly overlays = inject(Overlays);
  protected readonly vendors = inject(VendorSwitch);

  protected readonly applicationName = 'Orvanta';
  protected readonly isOvelUser = computed(() => this.features.has(VendorFeature.Ovel) ?? false);

  protected readonly isSADashboard = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url.includes('supportadmin/dashboard')),
    ),
  );

  /** Health specialists have a bell of their own. */
  protected readonly badge = injectUnreadBadge(
    computed(() => (this.user.isHealthSpecialist ? '' : this.user.userEmail())),
  );
  constructor() {
    const location = inject(Location);
    this.signals.backButtonClicked$.pipe(takeUntilDestroyed()).subscribe(() => {
      // The frame of health specialists knows a way of its own.
      if (!this.user.isHealthSpecialist) location.back();
    });
    // Whoever presses a button instead is answered by the frame that knows it.
    this.push.onPushNotificationClick$
      .pipe(
        filter(({ data }) => !data.action && Boolean(data.data?.url)),
        takeUntilDestroyed(),
      )
      .subscribe(({ data }) => void this.router.navigateByUrl(`/${data.data!.url}`));
    // A change of organization lets the page that was open be left unasked, and none of those that open from now on.
    this.stored.tab.set('leaveUnsavedChanges', 'false');
    this.start().catch((error: unknown) => console.error(error));
  }

  private async start(): Promise<void> {
    this.signals.unreadNotificationCount$.next(true);
    // Phones have messages of their own.
    if (!this.device.isNativeMobileApp()) void this.push.registerFirebaseServiceWorker();
    await this.vendors.load();
    const user = this.stored.user();
    if (user && !this.stored.tab.get('navReloadFlg')) await this.checkEnrollmentStatus(user);
  }

  /** Once for each tab: leads to the organization's own home, or to the enrolment that is still to be finished. */
  private async checkEnrollmentStatus(user: LoggedInUser): Promise<void> {
    this.stored.tab.set('navReloadFlg', 'true');
    // Whoever has asked for a page stays on it: the sign-in and the guards have let the user in.
    if (this.router.url === homeOf(user.role)) await this.navigation.openHome(user);
  }
}
