import { Component, inject } from '@angular/core';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { MenuService } from '../../core/state/frame/menu-service';
import { FeatureFlagDirective } from '../../core/ui/directives/feature-flag-directive';
import { UiKitModule } from '../../kit/angular';
import { HeaderCommands } from './header-commands';
import { HelpLinks } from './help-links';
import { SignedInUser } from './signed-in-user';

/** What opens below the user's name in a wide window. */
@Component({
  selector: 'app-profile-menu',
  imports: [UiKitModule, FeatureFlagDirective],
  templateUrl: './profile-menu.html',
  styleUrl: './menu.css',
})
export class ProfileMenuComponent {
  private readonly commands = inject(HeaderCommands);
  private readonly help = inject(HelpLinks);
  protected readonly user = inject(SignedInUser);
  protected readonly menu = inject(MenuService);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly commonViewport = document.documentElement;

  protected editProfile(event: Event): void {
    this.menu.changeActive(event);
    this.commands.navigateToEditProfile();
  }

  protected manageServices(event: Event): void {
    this.menu.changeActive(event);
    this.help.openMyServices();
  }
}
