import { Component, inject, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { HealthSpecialistRoute } from '../../core/records/routes';
import { isNativeMobileApp } from '../../core/state/frame/device';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { kitElements } from '../../kit/angular';
import { OrganizationChooserComponent } from '../frame/organization-chooser';
import { SignedInUser } from '../frame/signed-in-user';
import { AppointmentExport } from './appointment-export';
import { DevicePushRegistration } from './device-push-registration';
import { HelpEntriesComponent } from './help-entries';

/** The user's own menu, for the profile popover of a wide window and the drawer of a narrow one. */
@Component({
  selector: 'app-health-specialist-menu-entries',
  imports: [RouterLink, kitElements, HelpEntriesComponent, OrganizationChooserComponent],
  templateUrl: './menu-entries.html',
  styleUrl: '../frame/menu.css',
})
export class MenuEntriesComponent {
  readonly organizationChosen = output();
  readonly organizationRefused = output();
  protected readonly user = inject(SignedInUser);
  protected readonly screen = inject(ScreenMode);
  protected readonly push = inject(DevicePushRegistration);
  protected readonly appointments = inject(AppointmentExport);
  protected readonly isPhoneApp = isNativeMobileApp();
  protected readonly routes = HealthSpecialistRoute;
  protected readonly help = AppConstants.Help;
}
