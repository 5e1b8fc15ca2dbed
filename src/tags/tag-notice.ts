import { getErrorMessage } from '../core/clients/error-message';
import type { NotificationModel } from '../core/state/frame/notification-element-settings';

export function successNotice(text: string, subject?: string): NotificationModel {
  return {
    notificationLabel: 'Success',
    notificationMsg: text,
    notificationType: 'confirmation',
    notificationFlg: true,
    subject,
  };
}

/** The notice about a failed call. Without an error it has a general text. */
export function errorNotice(error?: unknown, subject?: string): NotificationModel {
  return {
    notificationLabel: 'Error',
    notificationMsg: getErrorMessage(error),
    notificationType: 'error',
    notificationFlg: true,
    subject,
  };
}
