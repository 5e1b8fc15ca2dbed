import { takeWhatIsDue } from '../families/notifications/clock.ts';
import { entryFor, inboxOf, type Notice, notificationSettingsOf } from '../families/notifications/notify.ts';
import { defaultSettings } from '../families/notifications/topics.ts';
import { noticesOfStep } from '../families/service-requests/notices.ts';
import { currentRequests, type StoredRequest } from '../families/service-requests/requests.ts';
import { remindersFor } from '../families/users/due-reminders.ts';
import { usersOf } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { addressOf } from './people.ts';

const organization = 'Northfield';

/** How many messages are unread, and how many of the newest somebody has kept; all if missing. */
const inboxes: [name: string, unread: number, kept?: number][] = [
  ['Hana Berg', 7],
  ['Rita Song', 1, 4],
  ['Ada Quinn', 3, 12],
];

type News = Notice & { since: number };

/** What people were told as a request went from status to status. */
function steps(store: Store, request: StoredRequest): News[] {
  let before: StoredRequest | undefined;
  return request.statusChangeHistory.flatMap(({ statusName, statusChangeTimestamp, updatedBy }) => {
    const after = { ...request, status: statusName };
    const notices = noticesOfStep(store, { id: updatedBy!, organization }, after, before);
    before = after;
    return notices.map((notice) => ({ ...notice, since: Date.parse(statusChangeTimestamp) }));
  });
}

/** The reminders of an appointment until its specialist went there. */
function reminders(store: Store, request: StoredRequest): News[] {
  const left = request.statusChangeHistory.find(({ statusName }) => statusName === 'OnTheWay');
  if (!left) return [];
  const people = [request.requesterId, request.healthSpecialistId].map((id) => usersOf(store).get(organization, id!)!);
  return people
    .flatMap((user) => remindersFor(store, user, { ...request, status: 'Assigned' }))
    .filter(({ since }) => since < Date.parse(left.statusChangeTimestamp));
}

/** Fills inboxes with what people have been told until now. Of the offers, only those remain that still stand. */
export function seedInbox(store: Store): void {
  const requests = currentRequests(store, organization);
  const past = requests.flatMap((request) => [...steps(store, request), ...reminders(store, request)]);
  const news = [...takeWhatIsDue(store), ...past].sort((a, b) => b.since - a.since);
  for (const [name, unread, kept] of inboxes) {
    const user = usersOf(store).get(organization, addressOf(name))!;
    const own = news.filter(({ readers }) => readers.some(({ id }) => id === user.id)).slice(0, kept);
    for (const [i, notice] of own.entries()) {
      const entry = entryFor(store, user, notice, new Date(notice.since).toISOString());
      // Messages of the same moment are listed by their ids.
      const id = `seed-${String(i).padStart(2, '0')}`;
      inboxOf(store).put(user.id, id, { ...entry, id, isRead: i >= unread });
    }
  }
  const rita = addressOf('Rita Song');
  notificationSettingsOf(store).put('', rita, { id: rita, ...defaultSettings('Requester') });
}
