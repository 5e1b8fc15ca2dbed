import { NgTemplateOutlet } from '@angular/common';
import { Component, input, linkedSignal, output, signal } from '@angular/core';
import { SettingsTab } from '../../core/records/routes';
import { kitElements } from '../../kit/angular';
import { ConfigureRemindersComponent } from '../../notifications/configure-reminders';
import { NotificationsSettingsComponent } from '../../notifications/notifications-settings';

/** Notification settings and reminders of requesters and health specialists, over the page of a wide window. */
@Component({
  selector: 'app-settings-dialog',
  imports: [NgTemplateOutlet, kitElements, ConfigureRemindersComponent, NotificationsSettingsComponent],
  template: `
    <vx-modal
      id="settings-modal"
      label="Settings"
      modalWidth="650px"
      modalHeight="550px"
      [visible]="isVisible()"
      (modal-closed)="closed.emit()"
    >
      @if (isVisible()) {
        <vx-tabs aria-label="Settings">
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
      }
      <!-- Not within the condition above: the signal has to notice that the dialog closes, which drops changes. -->
      @if (shownSettings().has(tabs.NotificationSettings)) {
        <div class="content" [hidden]="activeSetting() !== tabs.NotificationSettings">
          <app-notifications-settings
            #settings
            [isShown]="activeSetting() === tabs.NotificationSettings"
            (remindersAsked)="activeSetting.set(tabs.ConfigureReminders)"
            (closed)="closed.emit()"
          />
        </div>
        @if (activeSetting() === tabs.NotificationSettings) {
          <ng-container [ngTemplateOutlet]="settings.footer()" />
        }
      }
      @if (shownSettings().has(tabs.ConfigureReminders)) {
        <div class="content" [hidden]="activeSetting() !== tabs.ConfigureReminders">
          <app-configure-reminders
            [isShown]="activeSetting() === tabs.ConfigureReminders"
            (settingsAsked)="activeSetting.set(tabs.NotificationSettings)"
          />
        </div>
      }
    </vx-modal>
  `,
  styles: `
    .content {
      overflow: auto;
    }
  `,
})
export class SettingsDialogComponent {
  readonly isVisible = input.required<boolean>();
  readonly closed = output();
  protected readonly tabs = SettingsTab;
  /** The chosen tab. It is kept when the dialog closes. */
  protected readonly activeSetting = signal<SettingsTab>(SettingsTab.NotificationSettings);
  /** Once shown, a tab stays until the dialog closes, so that a look at the other one loses nothing unsaved. */
  protected readonly shownSettings = linkedSignal<[boolean, SettingsTab], ReadonlySet<SettingsTab>>({
    source: () => [this.isVisible(), this.activeSetting()],
    computation: ([isVisible, tab], former) => new Set(isVisible ? [...(former?.value ?? []), tab] : []),
  });
}
