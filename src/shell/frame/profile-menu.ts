import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { FeatureFlagDirective } from '../../core/ui/directives/feature-flag-directive';
import { PlaceDirective } from '../../core/ui/directives/place-directive';
import { kitElements } from '../../kit/angular';
import { HelpLinks } from './help-links';
import { SignedInUser } from './signed-in-user';

/** The menu below the user's name in a wide window. */
@Component({
  selector: 'app-profile-menu',
  imports: [kitElements, FeatureFlagDirective, PlaceDirective],
  templateUrl: './profile-menu.html',
  styleUrl: './menu.css',
})
export class ProfileMenuComponent {
  private readonly router = inject(Router);
  protected readonly help = inject(HelpLinks);
  protected readonly user = inject(SignedInUser);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly commonViewport = document.documentElement;

  protected editProfile(): void {
    void this.router.navigateByUrl(`/user/${this.user.area}/edit`);
  }
}
