import { Component, input } from '@angular/core';
import type { NotificationModel } from '../../core/state/notification-element-settings';
import { LostEditsQuestionComponent } from '../../core/ui/dialogs/lost-edits-question';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import type { RequestListStore } from './request-list-store';

/** What a page of service requests says itself: that one was deleted, and that a new list would lose edits. */
@Component({
  selector: 'app-request-list-messages',
  imports: [NotificationElementComponent, LostEditsQuestionComponent],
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
    <app-lost-edits-question
      id="reload-unsaved-modal"
      cancelId="reload-cancel-button"
      okId="reload-okay-button"
      [isVisible]="list().isAsking()"
      (answered)="list().answer($event)"
    />
  `,
})
export class RequestListMessagesComponent {
  readonly list = input.required<RequestListStore>();
  readonly notice = input<NotificationModel>();
}
