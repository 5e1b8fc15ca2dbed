import { auditLogOf } from '../audit.ts';
import { remindersOf } from '../families/users/due-reminders.ts';
import type { Store } from '../store.ts';
import { moment } from './dates.ts';
import { addressOf } from './people.ts';

const activities: [activity: string, record: string][] = [
  ['Order form changed', 'Imaging on call'],
  ['User invited', 'ines.lopez@example.org'],
  ['Service request Assigned', '1012'],
  ['Procedure changed', 'CT Head'],
  ['User changed', 'hana.berg@example.org'],
  ['Service request Cancelled', '1023'],
  ['Order form created', 'Flexible care'],
  ['Organization changed', 'Northfield'],
  ['User changed', 'clara.vogel@example.org'],
  ['Service request Assigned', '1099'],
  ['User invited again', 'ella.moss@example.org'],
  ['Order form changed', 'Cardiology ward'],
  ['User invited', 'oda.lund@example.org'],
];

export function seedRemindersAndLog(store: Store, today: string): void {
  const reminders = remindersOf(store);
  const hana = addressOf('Hana Berg');
  const rita = addressOf('Rita Song');
  const before = (hours: string, minutes: string) => ({ hours, minutes });
  reminders.put('', hana, { id: hana, reminders: [before('0', '30'), before('2', '0'), before('24', '0')] });
  reminders.put('', rita, { id: rita, reminders: [before('2', '30'), before('24', '0')] });

  const log = auditLogOf(store);
  for (let i = 0; i < 50; i++) {
    // 40 entries of the last week and ten older ones.
    const days = i < 40 ? -(i % 6) - 1 : -(i - 30);
    const [activity, record] = activities[i % activities.length]!;
    const id = `seed-${String(i).padStart(2, '0')}`;
    const time = moment(
      today,
      days,
      `${String(8 + (i % 10)).padStart(2, '0')}:${String((i * 7) % 60).padStart(2, '0')}`,
    );
    const user = addressOf(i % 3 ? 'Ada Quinn' : 'Leo Brandt');
    log.put('Northfield', id, { id, time, user, role: 'Administrator', activity, record });
  }
}
