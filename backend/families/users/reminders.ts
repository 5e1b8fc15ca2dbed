import { HOUR_OPTIONS, MINUTE_OPTIONS } from '../../../src/core/records/app-constants.ts';
import type { ReminderRecord, ReminderTime } from '../../../src/core/records/users.ts';
import { requireOwn } from '../../access.ts';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { listOf, membersOf } from '../../input.ts';
import { patched, patchOf } from '../../patch.ts';
import { takeWhatIsDue, tellWhatIsDue } from '../notifications/clock.ts';
import { remindersOf } from './due-reminders.ts';

function readReminders(value: unknown): ReminderTime[] {
  const list = listOf(value, 'The list of reminders');
  if (list.length > 3) throw new Failure(400, 'There are three reminders at most');
  return list.map((each) => {
    const { hours, minutes } = membersOf<ReminderTime>(each);
    if (!HOUR_OPTIONS.includes(String(hours)) || !MINUTE_OPTIONS.includes(String(minutes))) {
      throw new Failure(400, 'The time of a reminder is not valid');
    }
    return { hours: String(hours), minutes: String(minutes) };
  });
}

function stored(call: Call): ReminderRecord {
  requireOwn(call, call.params['id']);
  const record = remindersOf(call.store).get('', call.caller.id);
  if (!record) throw new Failure(404, 'There are no reminders yet');
  return record;
}

function keep({ store, caller }: Call, reminders: unknown): void {
  const record = { id: caller.id, reminders: readReminders(reminders) };
  tellWhatIsDue(store);
  remindersOf(store).put('', caller.id, record);
  // Reminders that would be due at once are not sent: their time has passed.
  takeWhatIsDue(store);
}

const path = '/user/api/reminderDetail/:id';

export const reminderEndpoints: Endpoint[] = [
  { method: 'GET', path, mayCall: 'member', answer: (call) => ({ data: stored(call) }) },
  {
    method: 'POST',
    path,
    mayCall: 'member',
    answer: (call) => {
      requireOwn(call, call.params['id']);
      keep(call, membersOf<ReminderRecord>(call.body).reminders);
    },
  },
  {
    method: 'PATCH',
    path,
    mayCall: 'member',
    answer: (call) => {
      // The client writes this member with a capital letter.
      const patch = patchOf(call.body).map((each) => ({
        ...each,
        path: each.path.replace(/^\/Reminders/, '/reminders'),
      }));
      keep(call, patched(stored(call), patch, ['/reminders']).reminders);
    },
  },
];
