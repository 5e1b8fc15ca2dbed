import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { NotificationsSettingsComponent } from '../../notifications/notifications-settings';
import { SettingsDialogComponent } from './settings-dialog';
import { SignedInUser } from './signed-in-user';

/** The settings as a dialog over the page: one of notifications for administrators, one with tabs for requesters. */
@Component({
  selector: 'app-header-settings',
  imports: [NotificationsSettingsComponent, SettingsDialogComponent],
  template: `
    @if (user.isRequester) {
      <app-settings-dialog [isVisible]="isVisible()" (closed)="close()" />
    } @else if (isVisible()) {
      <app-notifications-settings showAsModal />
    }
  `,
})
export class HeaderSettingsComponent {
  private readonly signals = inject(SharedSignals);
  protected readonly user = inject(SignedInUser);
  protected readonly isVisible = signal(false);

  constructor() {
    this.signals.profileHeaderSettingActionFlag$
      .pipe(takeUntilDestroyed())
      .subscribe((isOpen) => this.isVisible.set(isOpen));
  }

  protected close(): void {
    this.signals.emitProfileSettingActionFlagValue(false);
  }
}
