import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { type MenuFlags, menuFlags } from '../../core/state/frame/menu-flags';
import { Overlays } from '../../core/state/frame/overlays';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { MenuService } from '../../core/state/frame/menu-service';
import { SignedInUser } from './signed-in-user';

/** What the icons of the phone's access bar and the entries of its drawer do, by the id of the pressed element. */
@Injectable()
export class HeaderCommands {
  private readonly overlays = inject(Overlays);
  private readonly signals = inject(SharedSignals);
  private readonly menu = inject(MenuService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly user = inject(SignedInUser);

  /** Each is told which flags were set before. */
  private readonly steps: Readonly<Record<string, (former: MenuFlags) => void>> = {
    menuIcon: () => this.overlays.openNavigation(),
    goBack: () => this.location.back(),

    // Orders of a requester
    addIcon: (former) => {
      this.mark({
        myOrdersMenu: false,
        orderDetailOption: false,
        raiseServiceRequestMenu: true,
        editMyProfileMenu: false,
      });
      void this.open('/user/requester/createorder', former);
    },
    cancelIcon: (former) => {
      this.mark({
        myOrdersMenu: true,
        orderDetailOption: false,
        raiseServiceRequestMenu: false,
        editMyProfileMenu: false,
      });
      void this.open('/user/requester/orders', former);
    },

    // The user's own profile, and the form of a procedure
    editProfile_mobile: () =>
      this.mark({
        myOrdersMenu: false,
        raiseServiceRequestMenu: false,
        orderDetailOption: false,
        updateLocation: false,
        editMyProfileMenu: true,
      }),
    editIcon: () => {
      this.markOnly({ profileMenu: true });
      this.signals.profileEditButtonClickedFlag();
    },
    profileSubmit: () => this.signals.headerProfileSaveCancelFlag(true),
    profileCancel: () => this.signals.headerProfileSaveCancelFlag(false),

    // Lists of administrators
    addIconEnroll: () => {
      this.mark({ manageProcessMenu: true, manageUsersMenu: true });
      this.signals.enrollButtonClickedFlag$.next(true);
    },
    backProceduresMobile: () => this.signals.proceduresListBackClicked$.next(true),
    addProceduresMobile: () => this.signals.proceduresListAddClicked$.next(true),

    // The profile of the organization
    editVendorIcon: () => {
      this.signals.showEditFlag$.next(true);
      this.mark({ editVendorOrganization: true });
    },
    vendorSubmit: () => this.signals.showSaveFlag$.next(true),
    vendorCancel: () => this.signals.showCancelFlag$.next(true),
    'cancel-organization-settings': () =>
      this.markOnly({ manageProcessMenu: true, manageVendorOrganizationProfileMenu: true }),

    // Settings and notifications
    settings_mobile: () => this.markOnly({ settingsMenu: true }),
    'notification-settings': (former) => {
      this.navigateToSettings(former);
      this.overlays.closeNavigation();
    },
    'notifications-list': (former) => this.navigateToNotifications(former),
    'reset-settings-action': () => this.signals.resetNotificationSettings$.next(),
    clearAllNotifications: () => this.signals.clearAllPushNotification$.next(true),
  };

  /** Answers the flags as they were, for the navigation that may follow. */
  routeCall(event: Event): MenuFlags {
    const former = Object.fromEntries(menuFlags.map((flag) => [flag, this.menu[flag]])) as MenuFlags;
    const { id } = event.target as Element;
    if (id !== 'menuIcon') this.menu.changeActive(event);
    this.steps[id]?.(former);
    // The pages of procedures make their own bar.
    const title = this.signals.accessBar$.value?.title ?? '';
    if (!title.toLowerCase().includes('procedures')) this.menu.initializeAccessBar();
    return former;
  }

  navigateToEditProfile(former?: MenuFlags): void {
    void this.open(`/user/${this.user.area}/edit`, former);
  }

  navigateToSettings(former?: MenuFlags): void {
    const page = this.user.isRequester ? 'settings' : this.user.isAdministrator ? 'notification-settings' : undefined;
    if (page) void this.open(`/user/${this.user.area}/${page}`, former);
  }

  navigateToNotifications(former?: MenuFlags): void {
    void this.open(`/user/${this.user.area}/notifications`, former);
  }

  openNotificationModal(): void {
    this.signals.emitProfileSettingActionFlagValue(true);
  }

  // A record that a phone shows in place of its list, with its own bar

  cancelFormClicked(): void {
    this.signals.showCancelFlag$.next(true);
    // The page of a user who is being edited asks first whether the edits may be lost, and closes the user itself.
    if (this.signals.editUserDetail$.value) return;
    this.signals.showEditFlag$.next(false);
    this.signals.showAccessBarFlag$.next(true);
  }

  editButtonClicked(): void {
    this.signals.showEditFlag$.next(true);
  }

  saveButtonClicked(): void {
    this.signals.showSaveFlag$.next(true);
  }

  /** Whoever stays for the sake of unsaved changes keeps the access bar of the page. */
  private async open(address: string, former?: MenuFlags): Promise<void> {
    const isOpen = await this.router.navigateByUrl(address);
    if (isOpen || !former) return;
    this.mark(former);
    this.menu.initializeAccessBar();
  }

  private mark(flags: Partial<MenuFlags>): void {
    Object.assign(this.menu, flags);
  }

  private markOnly(flags: Partial<MenuFlags>): void {
    this.menu.resetMenuItemToInactive();
    this.mark(flags);
  }
}
