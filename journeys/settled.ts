import { weeksOf, weeksOfSpecialist } from '../backend/families/availability/weeks.ts';
import { proceduresOf } from '../backend/families/procedures/tree.ts';
import { organizationsOf, usersOf } from '../backend/families/users/people.ts';
import { addressOf, person } from '../backend/seeds/people.ts';
import { below, linksTo, seededProcedure } from '../backend/seeds/procedures.ts';
import type { Store } from '../backend/store.ts';

const name = 'Eastgate';

/** How far the new organization is: its people have enrolled, or the specialists also have skills and are available. */
export type Stage = 'enrolled' | 'ready';

/** Stores what Eastgate, which is new, has after its first days. */
export function settle(store: Store, stage: Stage): void {
  const organizations = organizationsOf(store);
  const { address } = organizations.get('', 'Northfield')!;
  organizations.put('', name, { ...organizations.get('', name)!, address, profileStatus: 'Completed' });
  const today = new Date().toISOString().slice(0, 10);
  const skills = stage === 'ready' ? { procedures: linksTo('Laboratory') } : {};
  for (const each of [
    ...person(['Rosa Marten', 'Requester', {}, name], 0, today),
    ...person(['Timo Kern', 'HealthSpecialist', skills, name], 0, today),
    ...person(['Vera Lund', 'HealthSpecialist', skills, name], 0, today),
  ]) {
    usersOf(store).put(name, each.id, each);
  }
  if (stage === 'enrolled') return;
  for (const procedure of [seededProcedure('Laboratory'), ...below('Laboratory')]) {
    proceduresOf(store).put(name, procedure.id, procedure);
  }
  for (const week of weeksOfSpecialist(store, 'Northfield', addressOf('Hugo Marsh'))) {
    for (const HealthSpecialistId of ['Timo Kern', 'Vera Lund'].map(addressOf)) {
      const id = `${week.week}-${HealthSpecialistId}`;
      weeksOf(store).put(name, id, { ...week, id, HealthSpecialistId });
    }
  }
}
