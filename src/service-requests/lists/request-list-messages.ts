import { Component, input } from '@angular/core';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import type { RequestListStore } from './request-list-store';

/** Tells on a page that lists service requests how a deletion went. */
@Component({
  selector: 'app-request-list-messages',
  imports: [NotificationElementComponent],
  template: `
    @let notice = list().deletion.notification();
    <notification-element
      id="delete-service-request-notification"
      [notice]="notice"
      ok="reads"
      (closeNotification)="list().page.reload()"
    />
  `,
})
export class RequestListMessagesComponent {
  readonly list = input.required<RequestListStore>();
}
