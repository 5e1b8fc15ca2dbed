import type { ReminderRecord } from '../../../src/core/records/users.ts';
import { sameId } from '../../access.ts';
import type { Collection, Store } from '../../store.ts';
import type { ClockEvents } from '../notifications/clock.ts';
import { reminderOf } from '../service-requests/notices.ts';
import { requestsOf, type StoredRequest } from '../service-requests/requests.ts';
import { type StoredUser, usersOf } from './people.ts';

/** The reminders of all users. They apply to all organizations of a user. */
export function remindersOf(store: Store): Collection<ReminderRecord> {
  return store.collection('reminders');
}

/** Once the specialist is on the way, nobody needs a reminder. */
const ahead = ['Requested', 'Rejected', 'Assigned'];

/** When the appointment was ordered or accepted. Reminders that were due before are left out. */
function knownSince({ creationTime, statusChangeHistory }: StoredRequest, { role }: StoredUser): number {
  const accepted = statusChangeHistory.findLast(({ statusName }) => statusName === 'Assigned');
  return Date.parse((role === 'HealthSpecialist' && accepted?.statusChangeTimestamp) || creationTime);
}

/** Reminders that are due for requesters' own appointments and for those that specialists have accepted. */
export function dueReminders(...[store, now]: Parameters<ClockEvents>): ReturnType<ClockEvents> {
  const records = remindersOf(store).all('');
  if (!records.length) return [];
  const appointments = requestsOf(store)
    .all()
    .filter(({ status, startDate }) => ahead.includes(status) && Date.parse(startDate ?? '') > now);
  return records.flatMap(({ id, reminders }) =>
    usersOf(store)
      .everywhere(id)
      .flatMap((user) => {
        const ofUser = user.role === 'HealthSpecialist' ? 'healthSpecialistId' : 'requesterId';
        const own = appointments.filter((request) => sameId(request[ofUser] ?? '', id));
        return own.flatMap((request) =>
          reminders
            .filter(({ hours, minutes }) => {
              const due = Date.parse(request.startDate!) - (Number(hours) * 60 + Number(minutes)) * 60_000;
              return due <= now && due > knownSince(request, user);
            })
            .map(({ hours, minutes }) => ({
              key: `reminder ${request.id} ${request.startDate} ${hours}:${minutes}`,
              topic: 'Appointment reminder' as const,
              readers: [user],
              text: reminderOf(request, user.role),
            })),
        );
      }),
  );
}
