import { HOUR_OPTIONS, MINUTE_OPTIONS } from '../../../src/core/records/app-constants.ts';
import type { ReminderRecord, ReminderTime } from '../../../src/core/records/users.ts';
import { requireOwn, sameId } from '../../access.ts';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { listOf, membersOf } from '../../input.ts';
import { patched, patchOf } from '../../patch.ts';
import type { Collection, Store } from '../../store.ts';
import type { ClockEvents } from '../notifications/clock.ts';
import { titleOf } from '../service-requests/notices.ts';
import { requestsOf } from '../service-requests/requests.ts';
import { usersOf } from './people.ts';

/** Reminders by e-mail address; they belong to the user, whatever the working organization is. */
export function remindersOf(store: Store): Collection<ReminderRecord> {
  return store.collection('reminders');
}

const over = ['Completed', 'Cancelled', 'Rejected'];

/** A reminder falls due at its time before an appointment: a requester's own, or one that a specialist has accepted. */
export function dueReminders(...[store, now]: Parameters<ClockEvents>): ReturnType<ClockEvents> {
  const records = remindersOf(store).all('');
  if (!records.length) return [];
  const appointments = requestsOf(store)
    .all()
    .filter(({ status, startDate }) => !over.includes(status) && Date.parse(startDate ?? '') > now);
  return records.flatMap(({ id, reminders }) =>
    usersOf(store)
      .everywhere(id)
      .flatMap((user) => {
        const ofUser = user.role === 'HealthSpecialist' ? 'healthSpecialistId' : 'requesterId';
        const own = appointments.filter((request) => sameId(request[ofUser] ?? '', id));
        return own.flatMap((request) =>
          reminders
            .filter(({ hours, minutes }) => {
              const before = (Number(hours) * 60 + Number(minutes)) * 60_000;
              return Date.parse(request.startDate!) - before <= now;
            })
            .map(({ hours, minutes }) => ({
              key: `reminder ${request.id} ${request.startDate} ${hours}:${minutes}`,
              topic: 'Appointment reminder' as const,
              readers: [user],
              text: `${titleOf(request)}: the appointment begins soon.`,
            })),
        );
      }),
  );
}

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
  remindersOf(store).put('', caller.id, { id: caller.id, reminders: readReminders(reminders) });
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
      // The client writes the member with a capital.
      const patch = patchOf(call.body).map((each) => ({
        ...each,
        path: each.path.replace(/^\/Reminders/, '/reminders'),
      }));
      keep(call, patched(stored(call), patch, ['/reminders']).reminders);
    },
  },
];
