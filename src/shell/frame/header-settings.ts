import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SettingsTab } from '../../core/records/routes';
import { CommonService } from '../../core/state/common-service';
import { UiKitModule } from '../../kit/angular';
import { LaterPage } from '../later-page';
import { SignedInUser } from './signed-in-user';

/** The settings as a dialog over the page: one of notifications for administrators, one with tabs for requesters. */
@Component({
  selector: 'app-header-settings',
  imports: [UiKitModule, LaterPage],
  template: `
    @if (user.isRequester) {
      <vx-modal
        id="settings-modal"
        label="Settings"
        modalHeight="550px"
        modalWidth="650px"
        aria-modal="true"
        tabindex="-1"
        [visible]="isVisible()"
        (modal-closed)="close()"
      >
        @if (isVisible()) {
          <vx-tabs role="navigation">
            <vx-tab-item
              label="Notification Settings"
              [active]="activeSetting() === tabs.NotificationSettings"
              (click)="activeSetting.set(tabs.NotificationSettings)"
            />
            <vx-tab-item
              label="Configure Reminders"
              [active]="activeSetting() === tabs.ConfigureReminders"
              (click)="activeSetting.set(tabs.ConfigureReminders)"
            />
          </vx-tabs>
          <app-later-page />
        }
      </vx-modal>
    } @else if (isVisible()) {
      <vx-modal label="Settings" visible (modal-closed)="close()"><app-later-page /></vx-modal>
    }
  `,
})
export class HeaderSettingsComponent {
  private readonly common = inject(CommonService);
  protected readonly user = inject(SignedInUser);
  protected readonly tabs = SettingsTab;
  protected readonly activeSetting = signal<SettingsTab>(SettingsTab.NotificationSettings);
  protected readonly isVisible = signal(false);

  constructor() {
    this.common.profileHeaderSettingActionFlag$
      .pipe(takeUntilDestroyed())
      .subscribe((isOpen) => this.isVisible.set(isOpen));
  }

  protected close(): void {
    this.common.emitProfileSettingActionFlagValue(false);
  }
}
