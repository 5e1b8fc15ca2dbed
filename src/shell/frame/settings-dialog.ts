import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SettingsTab } from '../../core/records/routes';
import { SharedDataService } from '../../core/state/frame/shared-data-service';
import { kitElements } from '../../kit/angular';
import { ConfigureRemindersComponent } from '../../notifications/configure-reminders';
import { NotificationsSettingsComponent } from '../../notifications/notifications-settings';
import { closeWhenNarrow } from './close-when-narrow';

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
      <!-- Outside the condition above: the signal has to notice that the dialog closes, which drops unsaved switches.
           -->
      @if (hasNotificationSettings()) {
        <div class="content" [hidden]="activeSetting() !== tabs.NotificationSettings">
          <app-notifications-settings />
        </div>
      }
      @if (isVisible()) {
        @if (activeSetting() === tabs.ConfigureReminders) {
          <div class="content"><app-configure-reminders /></div>
        } @else {
          <ng-container [ngTemplateOutlet]="footer() ?? null" />
        }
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
  private readonly settings = viewChild(NotificationsSettingsComponent);
  private readonly reminders = viewChild(ConfigureRemindersComponent);
  protected readonly tabs = SettingsTab;
  /** The chosen tab. It is kept when the dialog closes. */
  protected readonly activeSetting = signal<SettingsTab>(SettingsTab.NotificationSettings);
  /**
   * Once shown, the notification settings stay until the dialog closes, so that a look at the other tab loses no
   * unsaved switch.
   */
  protected readonly hasNotificationSettings = linkedSignal<[boolean, SettingsTab], boolean>({
    source: () => [this.isVisible(), this.activeSetting()],
    computation: ([isVisible, tab], former) =>
      isVisible && (tab === SettingsTab.NotificationSettings || Boolean(former?.value)),
  });
  protected readonly footer = toSignal(inject(SharedDataService).notificationFooterSlot.state$);

  constructor() {
    closeWhenNarrow(
      () => [this.settings(), this.reminders()].some((part) => part?.isChanged()),
      () => this.closed.emit(),
    );
  }
}
