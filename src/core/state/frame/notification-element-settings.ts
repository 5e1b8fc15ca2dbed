import { signal } from '@angular/core';

/** The state of one inline notice. */
export class NotificationModel {
  notificationLabel = '';
  notificationMsg = '';
  /** "confirmation" or "error" */
  notificationType = '';
  notificationFlg = false;
}

/** Holds the notice that a page hands to its inline notice element. */
export class NotificationElementSettings {
  private readonly notice = signal(new NotificationModel());
  readonly notification = this.notice.asReadonly();

  /** Shows a notice that another part of the page has made. */
  show(notice: NotificationModel): void {
    this.notice.set({ ...notice });
  }

  setNotificationParam(label: string, message: string, type: string, flag: boolean): void {
    this.notice.set({
      notificationLabel: label,
      notificationMsg: message,
      notificationType: type,
      notificationFlg: flag,
    });
  }
}
