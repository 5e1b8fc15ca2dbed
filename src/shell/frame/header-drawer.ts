import { Component, computed, inject, input, type OnDestroy } from '@angular/core';
import { AppConstants } from '../../core/records/app-constants';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { MenuService } from '../../core/state/frame/menu-service';
import { Overlays } from '../../core/state/frame/overlays';
import { UnsetActiveDirective } from '../../core/ui/directives/unset-active-directive';
import { UiKitModule } from '../../kit/angular';
import { AdministratorHomeComponent } from './administrator-home';
import { HeaderCommands } from './header-commands';
import { HelpLinks, manuals, ovelManuals } from './help-links';
import { RequesterTitleBarComponent } from './requester-title-bar';
import { SignedInUser } from './signed-in-user';
import { VendorSwitch } from '../../core/session/vendor-switch';

/** Everything that a wide window has in its access bar, for phones and tablets. */
@Component({
  selector: 'app-header-drawer',
  imports: [UiKitModule, AdministratorHomeComponent, RequesterTitleBarComponent, UnsetActiveDirective],
  templateUrl: './header-drawer.html',
  styleUrl: './menu.css',
})
export class HeaderDrawerComponent implements OnDestroy {
  readonly isOvelUser = input(false);
  /** The number of unread notifications. */
  readonly unread = input<string>();
  protected readonly screen = inject(ScreenMode);
  protected readonly overlays = inject(Overlays);
  protected readonly menu = inject(MenuService);
  protected readonly user = inject(SignedInUser);
  protected readonly vendors = inject(VendorSwitch);
  protected readonly commands = inject(HeaderCommands);
  protected readonly help = inject(HelpLinks);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly helpEmail = AppConstants.HelpEmail;
  protected readonly manuals = computed(() => (this.isOvelUser() ? ovelManuals : manuals));

  protected readonly documents = this.help.documents.slice(0, 3);

  /** The window has become wide; back on a narrow one the drawer begins closed. */
  ngOnDestroy(): void {
    this.overlays.closeNavigation();
  }

  protected selectVendor(index: number): void {
    void this.vendors.selectVendor(index);
    this.overlays.closeNavigation();
  }

  protected editProfile(event: Event): void {
    this.commands.navigateToEditProfile(this.commands.routeCall(event));
    this.overlays.closeNavigation();
  }

  protected openSettings(event: Event): void {
    this.commands.navigateToSettings(this.commands.routeCall(event));
    this.overlays.closeNavigation();
  }

  protected openNotifications(event: Event): void {
    this.commands.navigateToNotifications(this.commands.routeCall(event));
    this.overlays.closeNavigation();
  }

  protected openManual(): void {
    this.open(() => this.help.openHelpDocument());
  }

  protected open(openDocument: () => unknown): void {
    openDocument();
    this.overlays.closeNavigation();
  }
}
