import type { StoredUser } from '../families/users/people.ts';
import { usersOf } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { addressOf } from './people.ts';
import { linksTo } from './procedures.ts';
import { mandatoryTags, tagsNamed } from './tags.ts';

type Skills = Pick<StoredUser, 'procedures' | 'tags'>;

const imaging: Skills = { procedures: linksTo('Imaging'), tags: tagsNamed('Radiation badge') };

const scans: Skills = { procedures: linksTo('Ultrasound', 'X-Ray'), tags: tagsNamed('Radiation badge') };
const nursing: Skills = { procedures: linksTo('Nursing'), tags: tagsNamed('Home visit', 'Infection control') };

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
  'Piet Vos': nursing,
  'Remy Fox': { procedures: linksTo('Laboratory'), tags: tagsNamed('Home visit') },
  // None of the following can do CT or MRI.
  'Ben Zimmer': { procedures: linksTo('Physiotherapy'), tags: tagsNamed('Home visit', 'Wheelchair access') },
  'Maike Stahl': nursing,
  'Tobias Funk': { procedures: linksTo('Laboratory', 'Physiotherapy'), tags: tagsNamed('Weekend', 'Interpreter') },
  'Yusuf Celik': { procedures: [], tags: tagsNamed('Paediatrics') },
  'Nils Albers': nursing,
  'Svenja Harms': scans,
  'Patrick Dean': { procedures: linksTo('Wound care', 'Injection'), tags: [] },
  'Ruth Shaw': scans,
  'Alma Young': nursing,
  'Marcus Gray': { procedures: linksTo('Nursing'), tags: tagsNamed('Night shift', 'Weekend', 'Infection control') },
  'Erin Sullivan': scans,
  'Victor Tran': nursing,
  'Arjun Mitra': { procedures: linksTo('Laboratory'), tags: tagsNamed('Interpreter') },
  'Debjani Roy': scans,
};

/** What each specialist can do. Whoever is missing has neither procedures nor tags. */
export function seedSkills(store: Store): void {
  const users = usersOf(store);
  for (const [name, each] of Object.entries(skills)) {
    for (const user of users.everywhere(addressOf(name))) {
      users.put(user.vendorName, user.id, { ...user, ...each });
    }
  }
}
