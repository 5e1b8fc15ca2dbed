import { Component, input, output, signal } from '@angular/core';
import { kitElements } from '../../kit/angular';
import { PushNotificationListComponent } from '../../notifications/push-notification-list';

/** The bell of a wide window, with the number of unread notifications and the list of all that opens below it. */
@Component({
  selector: 'app-notifications-bell',
  imports: [kitElements, PushNotificationListComponent],
  template: `
    <vx-icon id="notifications-list" button size="s" icon="notification-center" [badge]="badge()" />
    <vx-popover
      #popover
      id="notifications-list-element"
      label="Notifications"
      target="notifications-list"
      position="bottom"
      interactive
      [viewport]="viewport"
      (visible-changed)="isOpen.set(!!popover.visible)"
    >
      @if (isOpen()) {
        <button slot="functions" type="button" (click)="list.askToClear()">Clear All</button>
        <vx-icon
          slot="functions"
          id="settings"
          button
          size="s"
          icon="settings"
          [disabled]="areSettingsDisabled()"
          (click)="popover.hide(); settingsOpened.emit()"
        />
        <app-push-notification-list #list (hide)="popover.hide()" />
      }
    </vx-popover>
  `,
  styles: `
    :host {
      display: block;
    }
    vx-popover {
      width: 33vw;
    }
    button {
      border: 0;
      background: none;
      color: var(--text-secondary);
      font: var(--body-1);
      text-decoration: underline;
      cursor: pointer;
    }
  `,
})
export class NotificationsBellComponent {
  /** None when nothing is unread. */
  readonly badge = input<string>();
  readonly areSettingsDisabled = input(false);
  readonly settingsOpened = output();
  protected readonly isOpen = signal(false);
  protected readonly viewport = document.documentElement;
}
