import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SettingsTab } from '../../core/records/routes';
import { SharedDataService } from '../../core/state/shared-data-service';
import { UiKitModule } from '../../kit/angular';
import { LaterPage } from '../later-page';

/** Notification settings and reminders of requesters and health specialists, over the page of a wide window. */
@Component({
  selector: 'app-settings-dialog',
  imports: [NgTemplateOutlet, UiKitModule, LaterPage],
  template: `
    <vx-modal
      id="settings-modal"
      label="Settings"
      modalWidth="650px"
      modalHeight="550px"
      aria-modal="true"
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
        <div class="content"><app-later-page /></div>
        @if (activeSetting() === tabs.NotificationSettings) {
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
  protected readonly tabs = SettingsTab;
  /** Stays from one opening to the next. */
  protected readonly activeSetting = signal<SettingsTab>(SettingsTab.NotificationSettings);
  protected readonly footer = toSignal(inject(SharedDataService).notificationFooterSlot.state$);
}
