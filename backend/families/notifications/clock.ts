import type { Store } from '../../store.ts';
import { escalations, newOffers } from '../service-requests/notices.ts';
import { usersOf } from '../users/people.ts';
import { dueReminders } from '../users/reminders.ts';
import { type Notice, notify } from './notify.ts';

/** An event that nobody causes: its time has come. The key tells it apart, because each is sent once to each reader. */
interface ClockNotice extends Notice {
  key: string;
}

/** Finds everything that is due now, sent already or not. */
export type ClockEvents = (store: Store, now: number) => ClockNotice[];

const month = 30 * 24 * 60 * 60 * 1000;

const endingCredentials: ClockEvents = (store, now) =>
  usersOf(store)
    .all()
    .filter((user) => user.invitedStatus === 'Active')
    .flatMap((user) =>
      (user.credentials ?? []).flatMap(({ name, credentialId, expiryDate }) => {
        const end = expiryDate ? Date.parse(expiryDate) : NaN;
        if (!(end > now && end < now + month)) return [];
        return {
          key: `credential ${credentialId} ${expiryDate}`,
          topic: 'Credential Expiration',
          readers: [user],
          text: `Your credential ${name} ends on ${expiryDate?.slice(0, 10)}.`,
          action: 'user/healthspecialist/edit',
        };
      }),
    );

/** One line for each kind. */
const kinds: readonly ClockEvents[] = [
  endingCredentials,
  dueReminders,
  newOffers,
  escalations,
  //
];

/** Sends what has fallen due since the last time; `silently` only remembers it as sent. */
export function tellWhatIsDue(store: Store, { silently = false } = {}): void {
  const sent = store.collection<{ sentAt: string }>('sent-notices');
  const now = Date.now();
  store.transaction(() => {
    for (const { key, ...notice } of kinds.flatMap((kind) => kind(store, now))) {
      const readers = notice.readers.filter((reader) => !sent.get(reader.id, key));
      for (const reader of readers) sent.put(reader.id, key, { sentAt: new Date(now).toISOString() });
      if (!silently && readers.length) notify(store, { ...notice, readers });
    }
  });
}
