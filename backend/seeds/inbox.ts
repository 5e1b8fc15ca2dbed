import type { WireStatus } from '../../src/core/records/service-request-status.ts';
import { inboxOf, notificationSettingsOf } from '../families/notifications/notify.ts';
import { defaultSettings, type Topic } from '../families/notifications/topics.ts';
import { titleOf } from '../families/service-requests/notices.ts';
import { currentRequests } from '../families/service-requests/requests.ts';
import { usersOf } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { moment } from './dates.ts';
import { addressOf } from './people.ts';

/** What a notice tells of a request, and the statuses of requests to which that can have happened. */
const told: Partial<Record<Topic, [what: string, ...statuses: WireStatus[]]>> = {
  'New service request': ['it has been created', 'Requested', 'Assigned', 'Completed'],
  'Service request assigned': ['it has been assigned to you', 'Assigned', 'Completed'],
  'Service request accepted': ['a health specialist will come', 'Assigned', 'Completed'],
  'Service request status changed': ['the health specialist is on the way', 'OnTheWay', 'Completed'],
  'Service request cancelled': ['it has been cancelled', 'Cancelled'],
  'Service request rejected': ['the health specialist has rejected it', 'Rejected'],
  'Service request escalated': ['nobody has accepted it yet', 'Requested'],
  'Appointment reminder': ['it is coming up', 'Assigned', 'Completed'],
};

const severalLines =
  '\nBring the portable device and two lead aprons.\nThe entrance is behind the pharmacy.\nAsk for Ms. Lang at the front desk.';

/** The text of the notice with this number: about a coming request, one of the reader's if any fits. */
function textOf(store: Store, reader: string, topic: Topic, time: string, i: number): string {
  const news = told[topic];
  if (!news) return 'Your credential Radiographer licence ends in 20 days. Ask your administrator to renew it.';
  const [what, ...statuses] = news;
  const all = currentRequests(store, 'Northfield')
    .filter(({ status, startDate }) => statuses.includes(status) && startDate && startDate > time)
    .sort((a, b) => a.startDate!.localeCompare(b.startDate!));
  const own = all.filter(({ requesterId, healthSpecialistId }) => [requesterId, healthSpecialistId].includes(reader));
  const fitting = own.length ? own : all;
  const isSoon = topic === 'Appointment reminder' || topic === 'Service request status changed';
  const request = fitting[isSoon ? 0 : i % Math.min(fitting.length, 4)]!;
  return `${titleOf(request, usersOf(store).get('Northfield', reader)?.role)}: ${what}.`;
}

function fill(store: Store, today: string, name: string, topics: readonly Topic[], unread: number, lines = 0): void {
  const user = addressOf(name);
  for (const [i, title] of topics.entries()) {
    const ago = Math.round((i * 29) / Math.max(topics.length - 1, 1)) + 1;
    const creationDateTime = moment(today, -ago, `${String(8 + (i % 9)).padStart(2, '0')}:${i % 2 ? '40' : '05'}`);
    const text = textOf(store, user, title, creationDateTime, i);
    const id = `seed-${String(i + 1).padStart(2, '0')}`;
    inboxOf(store).put(user, id, {
      id,
      title,
      body: i % 4 === 1 && i < lines * 4 ? text + severalLines : text,
      creationDateTime,
      isRead: i >= unread,
    });
  }
}

function repeated(count: number, ...topics: Topic[]): Topic[] {
  return Array.from({ length: count }, (_, i) => topics[i % topics.length]!);
}

export function seedInbox(store: Store, today: string): void {
  const work: Topic[] = ['New service request', 'Service request assigned', 'Appointment reminder'];
  fill(
    store,
    today,
    'Hana Berg',
    ['Credential Expiration', ...repeated(24, ...work, 'Service request cancelled')],
    7,
    3,
  );
  fill(store, today, 'Rita Song', repeated(4, 'Service request accepted', 'Service request status changed'), 1);
  fill(
    store,
    today,
    'Ada Quinn',
    repeated(12, 'New service request', 'Service request escalated', 'Service request rejected'),
    3,
  );
  const rita = addressOf('Rita Song');
  notificationSettingsOf(store).put('', rita, { id: rita, ...defaultSettings('Requester') });
}
