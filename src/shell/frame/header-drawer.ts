import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { environment } from '../../core/environment';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { Overlays } from '../../core/state/frame/overlays';
import { PlaceDirective } from '../../core/ui/directives/place-directive';
import { kitElements } from '../../kit/angular';
import { AdministratorHomeComponent } from './administrator-home';
import { HelpLinks } from './help-links';
import { injectHasPreorders } from './manage-pages';
import { MenuDrawerComponent } from './menu-drawer';
import { OrganizationChooserComponent } from './organization-chooser';
import { RequesterTitleBarComponent } from './requester-title-bar';
import { SignedInUser } from './signed-in-user';

/** Everything that a wide window has in its access bar, for phones and tablets. */
@Component({
  selector: 'app-header-drawer',
  imports: [
    kitElements,
    AdministratorHomeComponent,
    MenuDrawerComponent,
    OrganizationChooserComponent,
    PlaceDirective,
    RequesterTitleBarComponent,
  ],
  templateUrl: './header-drawer.html',
  styleUrl: './menu.css',
})
export class HeaderDrawerComponent {
  private readonly router = inject(Router);
  /** The number of unread notifications. */
  readonly unread = input<string>();
  protected readonly screen = inject(ScreenMode);
  protected readonly overlays = inject(Overlays);
  protected readonly user = inject(SignedInUser);
  protected readonly help = inject(HelpLinks);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly hasPreorders = injectHasPreorders();
  protected readonly helpEmail = environment.HelpEmail;

  protected readonly documents = this.help.documents.slice(0, 3);

  /** `page` is the path below the role's area. */
  protected openPage(page: string): void {
    this.open(() => this.router.navigateByUrl(`/user/${this.user.area}/${page}`));
  }

  protected openManual(): void {
    this.open(() => this.help.openHelpDocument());
  }

  protected open(step: () => unknown): void {
    step();
    this.overlays.closeNavigation();
  }
}
