import type { PagedAnswer } from './answers.ts';
import type { UserRole } from './users.ts';

/** One entry of a user's inbox. Further fields of the backend travel back unchanged. */
export interface PushNotificationItem {
  id: string;
  title: string;
  body: string;
  creationDateTime: string;
  isRead: boolean;
}

export type PushNotificationPage = PagedAnswer<PushNotificationItem>;

export interface PushNotificationPageQuery {
  userId: string;
  /** Of the page before; empty for the first one. */
  token: string;
  maxCount: number;
  page: number;
}

export interface NotificationSettingsRecord {
  /** The user's id. */
  id: string;
  role: UserRole;
  settings: NotificationTopicSetting[];
}

/** Topics are matched by title; the id only names the switches on the screen. */
export interface NotificationTopicSetting {
  id: string;
  title: string;
  notificationType: NotificationChannels;
}

export interface NotificationChannels {
  push: boolean;
  email: boolean;
  sms: boolean;
  ivr: boolean;
}

/** The data of a push message; every value is a text. */
export interface PushMessagePayload {
  twi_title: string;
  twi_body: string;
  twi_message_id: string;
  /** A path of the application without a leading "/". */
  twi_action: string;
  /** "true" for an offer, which also names its request. */
  IsOpportunity?: string;
  ServiceRequestID?: string;
  RequesterID?: string;
  /** The start of the offered request, as it is stored; empty if there is none. */
  StartDate?: string;
  /** The same path with a leading "/", on phones. */
  actionUrl?: string;
}

/** What a phone registers itself with. */
export interface DeviceRegistration {
  deviceToken: string;
  platform: 'fcm' | 'apns';
}

/** What a browser registers itself with. */
export interface WebPushRegistration {
  /** The web push token. */
  address: string;
  /** The user's e-mail address. */
  identity: string;
}
