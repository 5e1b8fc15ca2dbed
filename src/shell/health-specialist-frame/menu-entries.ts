import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { HealthSpecialistRoute } from '../../core/records/routes';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { ScreenMode } from '../../core/state/screen-mode';
import { UnsetActiveDirective } from '../../core/ui/directives/unset-active-directive';
import { UiKitModule } from '../../kit/angular';
import { SignedInUser } from '../frame/signed-in-user';
import { HelpEntriesComponent } from './help-entries';

/** The user's own menu, for the profile popover of a wide window and the drawer of a narrow one. */
@Component({
  selector: 'app-health-specialist-menu-entries',
  imports: [RouterLink, UiKitModule, UnsetActiveDirective, HelpEntriesComponent],
  template: `
    <vx-text class="line" id="useremail_mobile">{{ user.userEmail() }}</vx-text>
    @if (user.lastLogin()) {
      <vx-divider />
      <vx-text class="line" id="lastLogin">Last Login : {{ user.lastLogin() }}</vx-text>
      <vx-text class="line" id="timeZone">{{ user.timezone() }}</vx-text>
    }
    <vx-divider />
    <vx-menu-item appUnsetActive id="editProfile_mobile" label="Profile" [routerLink]="routes.PROFILE" />
    @if (screen.isDesktopView) {
      <vx-menu-item
        appUnsetActive
        id="manageAvailability"
        label="Manage Availability"
        [routerLink]="routes.AVAILABILITY_STATUS"
      />
    } @else {
      <vx-menu-item appUnsetActive id="set_location_mobile" label="Set Location" [routerLink]="routes.SET_LOCATION" />
      <vx-menu-item appUnsetActive id="settings_mobile" label="Settings" [routerLink]="routes.SETTINGS" />
    }
    <vx-divider />
    @if (!screen.isDesktopView) {
      <vx-text class="line" size="title-2">{{ help }}</vx-text>
      <app-health-specialist-help-entries />
      <vx-divider />
    }
    <vx-menu-item appUnsetActive id="signout_mobile" label="Logout" icon="logoff" (click)="navigation.signOut()" />
  `,
  styleUrl: './menu.css',
  styles: ':host { display: contents; }',
})
export class MenuEntriesComponent {
  protected readonly user = inject(SignedInUser);
  protected readonly screen = inject(ScreenMode);
  protected readonly navigation = inject(LoginNavigationService);
  protected readonly routes = HealthSpecialistRoute;
  protected readonly help = AppConstants.Help;
}
