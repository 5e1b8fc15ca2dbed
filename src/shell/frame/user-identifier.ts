import { Component, inject } from '@angular/core';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { Overlays } from '../../core/state/frame/overlays';
import { FeatureFlagDirective } from '../../core/ui/directives/feature-flag-directive';
import { kitElements } from '../../kit/angular';
import { HelpLinks } from './help-links';
import { MenuDrawerComponent } from './menu-drawer';
import { OrganizationChooserComponent } from './organization-chooser';
import { SignedInUser } from './signed-in-user';

/**
 * The header above the enrolment: who is signed in, and the way out or to another organization. It leads to no page
 * of this one, because none opens before the enrolment is finished.
 */
@Component({
  selector: 'app-useridentifier',
  imports: [kitElements, FeatureFlagDirective, MenuDrawerComponent, OrganizationChooserComponent],
  providers: [SignedInUser, HelpLinks],
  templateUrl: './user-identifier.html',
  styleUrl: './menu.css',
})
export class UserIdentifierComponent {
  protected readonly help = inject(HelpLinks);
  protected readonly user = inject(SignedInUser);
  protected readonly screen = inject(ScreenMode);
  protected readonly overlays = inject(Overlays);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly applicationName = 'Orvanta';
  protected readonly commonViewport = document.documentElement;
}
