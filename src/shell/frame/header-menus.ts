import { Component, computed, inject, input } from '@angular/core';
import { AppConstants } from '../../core/records/app-constants';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { MenuService } from '../../core/state/menu-service';
import { FeatureFlagDirective } from '../../core/ui/directives/feature-flag-directive';
import { UnsetActiveDirective } from '../../core/ui/directives/unset-active-directive';
import { UiKitModule } from '../../kit/angular';
import { HeaderCommands } from './header-commands';
import { HelpLinks, manuals, ovelManuals } from './help-links';
import { SignedInUser } from './signed-in-user';

/** What opens below the access bar of a wide window: help, and the user's own menu. */
@Component({
  selector: 'app-header-menus',
  imports: [UiKitModule, FeatureFlagDirective, UnsetActiveDirective],
  templateUrl: './header-menus.html',
  styleUrl: './header-menus.css',
})
export class HeaderMenusComponent {
  readonly isOvelUser = input(false);
  protected readonly user = inject(SignedInUser);
  protected readonly menu = inject(MenuService);
  protected readonly commands = inject(HeaderCommands);
  protected readonly help = inject(HelpLinks);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly helpEmail = AppConstants.HelpEmail;
  protected readonly commonViewport = document.documentElement;
  protected readonly manuals = computed(() => (this.isOvelUser() ? ovelManuals : manuals));

  protected readonly documents = [
    { label: 'Readme.oss', id: 'readMeOss', open: () => this.help.openReadMeOss() },
    { label: 'Terms Of Use', id: 'termsOfUse', open: () => this.help.openTermsOfUse() },
    { label: 'Privacy Policy', id: 'privacyPolicy', open: () => this.help.openPrivacyPolicy() },
    { label: 'Cookie Policy', id: 'cookiePolicy', open: () => this.help.openCookiePolicy() },
    { label: 'Digital Services Act', id: 'digitalServicesAct', open: () => this.help.openDigitalServicesAct() },
  ];

  protected editProfile(event: Event): void {
    this.menu.changeActive(event);
    this.commands.navigateToEditProfile();
  }

  protected manageServices(event: Event): void {
    this.menu.changeActive(event);
    this.help.openMyServices();
  }
}
