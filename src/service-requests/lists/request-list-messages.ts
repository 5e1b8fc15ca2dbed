import { Component, inject, input } from '@angular/core';
import { LostEditsQuestionComponent } from '../../core/ui/dialogs/lost-edits-question';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { RequestSession } from '../details/request-session';
import type { RequestListStore } from './request-list-store';

/**
 * The messages of a page that lists service requests: the outcome of a deletion, and the question whether edits may be
 * lost.
 */
@Component({
  selector: 'app-request-list-messages',
  imports: [NotificationElementComponent, LostEditsQuestionComponent],
  template: `
    @let notice = list().deletion.notification();
    <notification-element
      id="delete-service-request-notification"
      [notice]="notice"
      ok="reads"
      (closeNotification)="list().page.reload()"
    />
    <app-lost-edits-question [isVisible]="session.isAsking()" (answered)="list().answer($event)" />
  `,
})
export class RequestListMessagesComponent {
  protected readonly session = inject(RequestSession);
  readonly list = input.required<RequestListStore>();
}
