import { randomUUID } from 'node:crypto';
import type {
  NotificationSettingsRecord,
  PushMessagePayload,
  PushNotificationItem,
} from '../../../src/core/records/notifications.ts';
import type { UserRole } from '../../../src/core/records/users.ts';
import { deliver } from '../../outside/mailbox.ts';
import { push } from '../../outside/push.ts';
import type { Collection, Store } from '../../store.ts';
import { recordsOfPerson, type StoredUser } from '../users/people.ts';
import { defaultSettings, type Topic } from './topics.ts';

/** The inboxes of all users. A user has one inbox for all organizations. */
export function inboxOf(store: Store): Collection<PushNotificationItem> {
  return store.collection('inbox');
}

export function notificationSettingsOf(store: Store): Collection<NotificationSettingsRecord> {
  return store.collection('notification-settings');
}

export interface Notice {
  topic: Topic;
  readers: readonly StoredUser[];
  /** One sentence with service id, time, facility and address. */
  text: string;
  /** The page that the message opens, without leading "/". If missing, it opens the reader's list of requests. */
  action?: string;
  /** The request that a specialist may accept. */
  offer?: { ServiceRequestID: string; RequesterID: string; StartDate: string };
}

const lists: Record<UserRole, string> = {
  Requester: 'user/requester/orders',
  HealthSpecialist: 'user/healthspecialist/appointments',
  Administrator: 'user/administrator/serviceRequest/list',
  SupportAdmin: 'user/administrator/serviceRequest/list',
};

let latest = 0;

/** The present time. Messages of the same moment get times that follow each other, so that they keep their order. */
function nextMoment(): string {
  const now = Date.now();
  const isSameMoment = now <= latest && latest - now < 1000;
  latest = isSameMoment ? latest + 1 : now;
  return new Date(latest).toISOString();
}

/** The message as it stands in the inbox of a reader. */
export function entryFor(
  store: Store,
  reader: StoredUser,
  { topic, text }: Notice,
  time: string,
): PushNotificationItem {
  // Pages show one organization at a time, so its name is the way to what the message is about.
  const body = recordsOfPerson(store, reader.id).length > 1 ? `${reader.vendorName}: ${text}` : text;
  return { id: randomUUID(), title: topic, body, creationDateTime: time, isRead: false };
}

/** Adds an inbox entry for each reader, and sends the message where the reader's settings for the topic allow it. */
export function notify(store: Store, notice: Notice): void {
  const { topic, readers, action, offer } = notice;
  for (const reader of readers) {
    const entry = entryFor(store, reader, notice, nextMoment());
    const { id, body: text } = entry;
    inboxOf(store).put(reader.id, id, entry);

    const own = notificationSettingsOf(store).get('', reader.id)?.settings ?? [];
    const settings = [...own, ...defaultSettings(reader.role).settings];
    const wanted = settings.find(({ title }) => title === topic)?.notificationType;
    if (wanted?.push) {
      const payload: PushMessagePayload = {
        twi_title: topic,
        twi_body: text,
        twi_message_id: id,
        twi_action: action ?? (offer ? 'user/healthspecialist/requests' : lists[reader.role]),
        ...(offer ? { IsOpportunity: 'true', ...offer } : {}),
      };
      push(store, reader.id, payload);
      deliver(store, { to: reader.id, channel: 'push', subject: topic, text });
    }
    if (wanted?.email) deliver(store, { to: reader.id, channel: 'email', subject: topic, text });
    if (wanted?.sms && reader.contactNumber) {
      deliver(store, { to: `${reader.countryCode}${reader.contactNumber}`, channel: 'sms', subject: topic, text });
    }
  }
}
