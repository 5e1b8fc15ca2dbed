import { DestroyRef, inject, type OutputEmitterRef, signal } from '@angular/core';
import { getErrorMessage } from '../../clients/error-message';
import { type NoticeItem, VxuiNotificationService } from './vxui-notification-service';

/** The state of one inline notice. */
export class NotificationModel {
  notificationLabel = '';
  notificationMsg = '';
  /** "confirmation" or "error" */
  notificationType = '';
  notificationFlg = false;
  /** Names the record, for users who have left its page. */
  subject?: string;
  /** The id of what was created. */
  hiddentext?: string;
}

export function successNotice(text: string, subject?: string, hiddentext?: string): NotificationModel {
  return {
    notificationLabel: 'Success',
    notificationMsg: text,
    notificationType: 'confirmation',
    notificationFlg: true,
    subject,
    hiddentext,
  };
}

/** The notice about a failed call, or with a text of its own. Without either it has a general text. */
export function errorNotice(error?: unknown, subject?: string): NotificationModel {
  return {
    notificationLabel: 'Error',
    notificationMsg: typeof error === 'string' ? error : getErrorMessage(error),
    notificationType: 'error',
    notificationFlg: true,
    subject,
  };
}

/**
 * Holds the notice that a page hands to its inline notice element. What is sent goes on without its page: if the user has
 * left that, the notice shows on the page that is open then.
 */
export class NotificationElementSettings {
  private readonly page = inject(DestroyRef);
  private readonly notices = inject(VxuiNotificationService);
  private readonly notice = signal(new NotificationModel());
  readonly notification = this.notice.asReadonly();

  /** Shows a notice that another part of the page has made. */
  show(notice: NotificationModel): void {
    if (!this.page.destroyed) this.notice.set({ ...notice });
    else if (notice.notificationFlg) this.notices.showCustomNotification(itemOf(notice));
  }

  succeed(text: string, subject?: string, hiddentext?: string): void {
    this.show(successNotice(text, subject, hiddentext));
  }

  /** Tells of a failed call, or a text. */
  fail(error: unknown, subject?: string): void {
    this.show(errorNotice(error, subject));
  }

  clear(): void {
    this.show(new NotificationModel());
  }
}

function itemOf({ notificationLabel, notificationMsg, notificationType, subject }: NotificationModel): NoticeItem {
  return {
    label: notificationLabel,
    messages: [...(subject ? [subject] : []), notificationMsg],
    subject,
    ...(notificationType === 'error' ? { type: 'error' } : { type: 'confirmation', duration: 'long' }),
  };
}

/** For a part of a page that hands its notices up: once it is gone, it shows them itself. */
export function injectTeller(): (notice: NotificationModel, told: OutputEmitterRef<NotificationModel>) => void {
  const part = inject(DestroyRef);
  const own = new NotificationElementSettings();
  return (notice, told) => (part.destroyed ? own.show(notice) : told.emit(notice));
}
