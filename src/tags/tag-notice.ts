import { getErrorMessage } from '../core/clients/error-message';
import type { NotificationModel } from '../core/state/frame/notification-element-settings';

export function successNotice(text: string): NotificationModel {
  return {
    notificationLabel: 'Success',
    notificationMsg: text,
    notificationType: 'confirmation',
    notificationFlg: true,
  };
}

/** For a failed call; without one it tells that something went wrong. */
export function errorNotice(error?: unknown): NotificationModel {
  return {
    notificationLabel: 'Error',
    notificationMsg: getErrorMessage(error),
    notificationType: 'error',
    notificationFlg: true,
  };
}
