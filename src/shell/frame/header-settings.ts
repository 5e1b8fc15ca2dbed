import { Component, inject, signal } from '@angular/core';
import { NotificationsSettingsComponent } from '../../notifications/notifications-settings';
import { SettingsDialogComponent } from './settings-dialog';
import { SignedInUser } from './signed-in-user';

/** The settings as a dialog over the page: one of notifications for administrators, one with tabs for requesters. */
@Component({
  selector: 'app-header-settings',
  imports: [NotificationsSettingsComponent, SettingsDialogComponent],
  template: `
    @if (user.isRequester) {
      <app-settings-dialog [isVisible]="isVisible()" (closed)="isVisible.set(false)" />
    } @else if (isVisible()) {
      <app-notifications-settings showAsModal (closed)="isVisible.set(false)" />
    }
  `,
})
export class HeaderSettingsComponent {
  protected readonly user = inject(SignedInUser);
  readonly isVisible = signal(false);
}
