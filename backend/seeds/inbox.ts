import { inboxOf, notificationSettingsOf } from '../families/notifications/notify.ts';
import { defaultSettings, type Topic } from '../families/notifications/topics.ts';
import type { Store } from '../store.ts';
import { moment } from './dates.ts';
import { addressOf } from './people.ts';

const bodies: Record<Topic, string> = {
  'New service request': 'Request {no} at Northfield Clinic Berlin is waiting for somebody, {day} at 09:00.',
  'Service request assigned': 'Request {no} at Northfield Clinic Berlin is yours, {day} at 09:00.',
  'Service request accepted': 'Request {no} at Northfield Clinic Berlin has been accepted, {day} at 09:00.',
  'Service request status changed': 'Request {no} at Elbe Day Hospital: the health specialist is on the way.',
  'Service request cancelled': 'Request {no} at Elbe Day Hospital has been cancelled, {day} at 14:00.',
  'Service request rejected': 'Request {no} at Thames Surgery has been rejected, {day} at 10:30.',
  'Service request escalated': 'Nobody has accepted request {no} at Thames Surgery yet, {day} at 10:30.',
  'Appointment reminder': 'Your appointment {no} at Northfield Clinic Berlin begins in 2 hours, {day} at 09:00.',
  'Credential Expiration': 'Your credential Radiographer licence ends in 20 days.',
};

const severalLines =
  '\nBring the portable device and two lead aprons.\nThe entrance is behind the pharmacy.\nAsk for Ms. Lang at the front desk.';

function fill(store: Store, today: string, name: string, topics: readonly Topic[], unread: number, lines = 0): void {
  const user = addressOf(name);
  for (const [i, title] of topics.entries()) {
    const ago = Math.round((i * 29) / Math.max(topics.length - 1, 1)) + 1;
    const date = new Date(moment(today, 1 - ago)).toLocaleDateString('en-US', { dateStyle: 'medium', timeZone: 'UTC' });
    const text = bodies[title].replace('{no}', String(1134 - i)).replace('{day}', date);
    const id = `seed-${String(i + 1).padStart(2, '0')}`;
    inboxOf(store).put(user, id, {
      id,
      title,
      body: i % 4 === 1 && i < lines * 4 ? text + severalLines : text,
      creationDateTime: moment(today, -ago, `${String(8 + (i % 9)).padStart(2, '0')}:${i % 2 ? '40' : '05'}`),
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
