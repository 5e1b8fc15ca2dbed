import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { delay, filter, map, skip, startWith } from 'rxjs';
import { UserRole, VendorFeature } from '../../core/records/users';
import { type LoggedInUser, StoredState } from '../../core/state/stored-state';
import { CommonService } from '../../core/state/common-service';
import { FeatureService } from '../../core/state/feature-service';
import { HeaderNavigationLogicService } from '../../core/state/header-navigation-logic-service';
import { MenuService } from '../../core/state/menu-service';
import { UiKitModule } from '../../kit/angular';
import { PushNotificationService } from '../../notifications/push-notification-service';
import { injectUnreadBadge } from '../../notifications/unread-count';
import { AdministratorHomeComponent } from './administrator-home';
import { HeaderCommands } from './header-commands';
import { HeaderDrawerComponent } from './header-drawer';
import { HeaderSettingsComponent } from './header-settings';
import { HelpLinks } from './help-links';
import { HelpMenuComponent } from './help-menu';
import { NotificationsBellComponent } from './notifications-bell';
import { ProfileMenuComponent } from './profile-menu';
import { RequesterTitleBarComponent } from './requester-title-bar';
import { SignedInUser } from './signed-in-user';
import { VendorSwitch } from '../../core/session/vendor-switch';

/** The homes to which the login page leads; only from them an administrator is sent on. */
const homes = ['/user/administrator/serviceRequest/list', '/user/supportadmin/dashboard'];

/**
 * The frame around the pages of every role. The page stands in one place whatever the width: what has been typed into
 * it survives the turn of a tablet. Health specialists have a frame of their own, which is a page to this one.
 */
@Component({
  selector: 'app-header',
  imports: [
    RouterOutlet,
    UiKitModule,
    AdministratorHomeComponent,
    HeaderDrawerComponent,
    HeaderSettingsComponent,
    HelpMenuComponent,
    NotificationsBellComponent,
    ProfileMenuComponent,
    RequesterTitleBarComponent,
  ],
  providers: [SignedInUser, VendorSwitch, HelpLinks, HeaderCommands],
  templateUrl: './header.html',
  styleUrl: './header.css',
})
export class HeaderComponent {
  private readonly common = inject(CommonService);
  private readonly features = inject(FeatureService);
  private readonly menu = inject(MenuService);
  private readonly navigation = inject(HeaderNavigationLogicService);
  private readonly push = inject(PushNotificationService);
  private readonly router = inject(Router);
  private readonly stored = inject(StoredState);
  protected readonly route = inject(ActivatedRoute);
  protected readonly user = inject(SignedInUser);
  protected readonly vendors = inject(VendorSwitch);
  protected readonly commands = inject(HeaderCommands);
  protected readonly screen = this.common.screen;

  protected readonly applicationName = 'Orvanta';
  protected readonly accessbarContent = toSignal(this.common.accessBar$);
  protected readonly showAccessBar = toSignal(this.common.showAccessBarFlag$);
  protected readonly showEditIcon = toSignal(this.common.showEditFlag$);
  /** A save that was asked for is still under way. */
  protected readonly isNotificationOn = toSignal(this.common.showSaveFlag$);
  protected readonly disableedit = toSignal(this.common.diableEditFlag$);
  protected readonly isOvelUser = signal(false);
  protected readonly isReadingUser = signal(true);

  protected readonly isSADashboard = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url.includes('supportadmin/dashboard')),
    ),
  );

  protected readonly badge = injectUnreadBadge(this.user.userEmail);
  /** Narrow access bars whose right side is taken leave the notifications to the drawer. */
  protected readonly hasBell = computed(() => this.accessbarContent()?.rightIcon?.id === 'notifications-list');

  constructor() {
    this.common.refreshUserProfileName.pipe(takeUntilDestroyed()).subscribe(() => void this.user.refreshUserName());
    // What a former page has left there says nothing about the one that opens now, whose own bar comes first.
    this.common.profileHeaderRightIconDisableFlag$
      .pipe(skip(1), delay(500), takeUntilDestroyed())
      .subscribe((isDisabled) => this.menu.disableRightIcon(isDisabled));
    // A change of organization lets the page that was open be left unasked, and none of those that open from now on.
    this.stored.tab.set('leaveUnsavedChanges', 'false');
    void this.start();
  }

  private async start(): Promise<void> {
    await this.features.setFeatureFlags();
    this.loadVendorList().catch((error: unknown) => {
      console.error(error);
      this.isReadingUser.set(false);
    });
    this.isOvelUser.set(await this.features.isFeatureEnabled(VendorFeature.Ovel));
  }

  private async loadVendorList(): Promise<void> {
    await this.vendors.load();
    const user = await this.user.read();
    this.isReadingUser.set(false);
    if (user && !this.stored.tab.get('navReloadFlg')) await this.checkEnrollmentStatus(user);
    this.common.unreadNotificationCount$.next(true);
    // Phones have messages of their own.
    if (user && !this.common.isNativeMobileApp()) await this.push.registerFirebaseServiceWorker();
  }

  /** Once for each tab: leads to the organization's own home, or to the enrolment that is still to be finished. */
  private async checkEnrollmentStatus(user: LoggedInUser): Promise<void> {
    this.stored.tab.set('navReloadFlg', 'true');
    // Whoever has asked for a page stays on it: the sign-in and the guards have let the user in.
    if (!homes.includes(this.router.url)) return;
    this.navigation.processRoute(this.route);
    if (user.role === UserRole.SupportAdmin) void this.navigation.supportAdministratorNavigation(false, user);
    else if (user.role === UserRole.Administrator) await this.navigation.administratorNavigation(user);
  }
}
