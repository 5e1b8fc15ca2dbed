import type { StoredUser } from '../families/users/people.ts';
import { usersOf } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { addressOf } from './people.ts';
import { linksTo } from './procedures.ts';
import { mandatoryTags, tagsNamed } from './tags.ts';

type Skills = Pick<StoredUser, 'procedures' | 'tags'>;

const imaging: Skills = { procedures: linksTo('Imaging'), tags: tagsNamed('Radiation badge') };

const skills: Record<string, Skills> = {
  'Hana Berg': {
    procedures: linksTo('Imaging', 'Nursing'),
    tags: [...tagsNamed('Home visit', 'Night shift'), ...mandatoryTags],
  },
  'Hugo Marsh': imaging,
  'Iris Wolf': imaging,
  'Kira Nash': imaging,
  'Liam Ford': imaging,
  'Mona Shah': imaging,
  'Noel Kaur': imaging,
  'Jonas Frey': { procedures: linksTo('CT Head'), tags: [] },
  'Vera Blum': { procedures: linksTo('Imaging'), tags: [] },
};

/** For all other specialists, in turn. None of them matches a request for imaging. */
const ordinary: Skills[] = [
  { procedures: linksTo('Nursing'), tags: tagsNamed('Home visit', 'Infection control') },
  { procedures: linksTo('Wound care', 'Injection'), tags: [] },
  { procedures: linksTo('Laboratory', 'Physiotherapy'), tags: tagsNamed('Weekend', 'Interpreter') },
  { procedures: [], tags: tagsNamed('Paediatrics') },
  { procedures: [], tags: [] },
];

/** What each specialist can do. */
export function seedSkills(store: Store): void {
  const users = usersOf(store);
  const named = new Map(Object.entries(skills).map(([name, each]) => [addressOf(name), each]));
  const specialists = users.all().filter((user) => user.role === 'HealthSpecialist');
  for (const [i, user] of specialists.entries()) {
    users.put(user.vendorName, user.id, { ...user, ...(named.get(user.id) ?? ordinary[i % ordinary.length]) });
  }
}
