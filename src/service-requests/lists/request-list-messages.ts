import { Component, input } from '@angular/core';
import type { NotificationModel } from '../../core/state/notification-element-settings';
import { UnsavedAlertModalComponent } from '../../core/ui/dialogs/unsaved-alert-modal';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import type { RequestListStore } from './request-list-store';

/** What a page of service requests says itself: that one was deleted, and that a new list would lose edits. */
@Component({
  selector: 'app-request-list-messages',
  imports: [NotificationElementComponent, UnsavedAlertModalComponent],
  template: `
    <notification-element
      id="delete-service-request-notification"
      [label]="notice()?.notificationLabel"
      [message]="notice()?.notificationMsg"
      [type]="notice()?.notificationType"
      [isVisible]="notice()?.notificationFlg"
      [occurrence]="notice()"
      (closeNotification)="list().reload()"
    />
    <app-unsaved-alert-modal
      id="reload-unsaved-modal"
      cancelId="reload-cancel-button"
      okId="reload-okay-button"
      label="Warning"
      unsavedChangesMsg="Your changes will be lost if you click Ok"
      modalWidth="320px"
      modalHeight="200px"
      [isVisible]="list().isAsking()"
      (ok)="list().answer(true)"
      (cancel)="list().answer(false)"
    />
  `,
})
export class RequestListMessagesComponent {
  readonly list = input.required<RequestListStore>();
  readonly notice = input<NotificationModel>();
}
