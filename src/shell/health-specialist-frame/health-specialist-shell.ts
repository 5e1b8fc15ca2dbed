import { Component, computed, DestroyRef, inject, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink, RouterOutlet } from '@angular/router';
import { filter, merge } from 'rxjs';
import { HealthSpecialistRoute, PageTitle } from '../../core/records/routes';
import { UserRoleLabel } from '../../core/records/users';
import { Bars } from '../../core/state/frame/bar';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { isNativeMobileApp } from '../../core/state/frame/device';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { kitElements } from '../../kit/angular';
import { ArrivalNoticesComponent } from '../../maps/arrival-notices';
import { TrackHSLocationService } from '../../maps/track-hs-location-service';
import { PushNotificationService } from '../../notifications/push-notification-service';
import { injectUnreadBadge } from '../../notifications/unread-count';
import { NotificationsBellComponent } from '../frame/notifications-bell';
import { OrganizationChooserComponent } from '../frame/organization-chooser';
import { PhoneBarComponent } from '../frame/phone-bar';
import { SettingsDialogComponent } from '../frame/settings-dialog';
import { SignedInUser } from '../frame/signed-in-user';
import { AppUpdate } from './app-update';
import { DevicePushRegistration } from './device-push-registration';
import { HealthSpecialistHelpLinks } from './health-specialist-help-links';
import { HelpEntriesComponent } from './help-entries';
import { MenuEntriesComponent } from './menu-entries';
import { OfferAcceptance } from './offer-acceptance';
import { PositionQuestionComponent } from './position-question';
import { RouteFrame } from './route-frame';
import { HealthSpecialistTitleBarComponent } from './title-bar';

/** The frame around all pages of health specialists. The data of each route fits it to the page. */
@Component({
  selector: 'app-health-specialist',
  imports: [
    RouterLink,
    RouterOutlet,
    kitElements,
    ArrivalNoticesComponent,
    HealthSpecialistTitleBarComponent,
    HelpEntriesComponent,
    MenuEntriesComponent,
    NotificationsBellComponent,
    OrganizationChooserComponent,
    PhoneBarComponent,
    PositionQuestionComponent,
    SettingsDialogComponent,
  ],
  providers: [DevicePushRegistration, SignedInUser, HealthSpecialistHelpLinks, AppUpdate, RouteFrame],
  templateUrl: './health-specialist-shell.html',
  styleUrls: ['../frame/menu.css', './health-specialist-shell.css'],
})
export class HealthSpecialistShellComponent implements OnInit {
  private readonly router = inject(Router);
  protected readonly screen = inject(ScreenMode);
  private readonly bar = inject(Bars).shown;
  private readonly signals = inject(SharedSignals);
  private readonly acceptance = inject(OfferAcceptance);
  private readonly tracking = inject(TrackHSLocationService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly update = inject(AppUpdate);
  protected readonly frame = inject(RouteFrame);
  protected readonly user = inject(SignedInUser);
  protected readonly isMenuOpen = signal(false);
  protected readonly areSettingsOpen = signal(false);
  protected readonly routes = HealthSpecialistRoute;
  protected readonly userRole = UserRoleLabel.HealthSpecialist;
  protected readonly viewport = document.documentElement;

  protected readonly badge = injectUnreadBadge(this.user.userEmail);

  /** The manual has no bar in the phone app, which normally opens it in the system's browser. */
  protected readonly isMobileAccessBarHidden = computed(
    () => isNativeMobileApp() && this.bar()?.title() === PageTitle.HELP,
  );

  constructor() {
    inject(PushNotificationService)
      .onPushNotificationClick$.pipe(
        filter(({ data }) => data.action === 'Accept'),
        takeUntilDestroyed(),
      )
      .subscribe(({ data }) => this.acceptOffer(data.data?.ServiceRequestID, data.data?.StartDate));
    void inject(DevicePushRegistration).initializePushNotification();
    this.destroyRef.onDestroy(() => this.tracking.destroySubscription());
  }

  ngOnInit(): void {
    this.update.checkForNewAppUpdate();

    this.frame.handleNavigation();
    const whileOpen = takeUntilDestroyed<unknown>(this.destroyRef);
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        whileOpen,
      )
      .subscribe(() => this.frame.handleNavigation());
    this.signals.backButtonClicked$.pipe(whileOpen).subscribe(() => this.frame.handleBackButtonClick());
    // Also after a browser's question that somebody has waved away.
    merge(this.signals.requestShown$, this.signals.trackingSwitched$)
      .pipe(whileOpen)
      .subscribe(() => this.followPosition());
    this.screen.screenWidth$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((width) => this.handleWidth(width ?? window.innerWidth));
  }

  private handleWidth(width: number): void {
    this.frame.onWidthChange(width);
    if (this.screen.isDesktopView) this.isMenuOpen.set(false);
    this.followPosition();
  }

  /** Reports the health specialist's position, but only from windows as narrow as a phone. */
  private followPosition(): void {
    const email = this.user.userEmail();
    if (!this.screen.isMobileView) this.tracking.destroySubscription();
    else if (email && !this.destroyRef.destroyed) this.tracking.trackHSPosition(email);
  }

  private acceptOffer(requestId: string | undefined, start: string | undefined): void {
    const email = this.user.userEmail();
    if (email && requestId) void this.acceptance.accept(email, requestId, start);
  }
}
