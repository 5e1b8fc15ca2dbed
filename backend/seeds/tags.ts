import type { TagRecord } from '../../src/core/records/order-forms.ts';
import { tagsOf } from '../families/tags.ts';
import type { Store } from '../store.ts';

const descriptions: Record<string, string> = {
  'Home visit': 'The appointment is at the home of the patient.',
  'Night shift': 'Work between 10 PM and 6 AM.',
  Weekend: 'Work on Saturdays and Sundays.',
  Paediatrics: 'Experience with children.',
  Interpreter: 'Speaks at least two languages fluently.',
  'Wheelchair access': '',
  'Infection control': 'Trained in hygiene and isolation.',
  'Radiation badge': 'Wears a personal dosimeter.',
};
const mandatory = ['Infection control', 'Radiation badge'];

/** Made one after another, a minute apart, because lists show the oldest first. */
const tags: readonly TagRecord[] = Object.entries(descriptions).map(([name, description], index) => ({
  id: `tag-${name.toLowerCase().replaceAll(' ', '-')}`,
  name,
  description,
  isMandatoryTag: mandatory.includes(name),
  createdOn: `2025-01-07T09:${String(index).padStart(2, '0')}:00.000Z`,
}));

export function tagsNamed(...names: string[]): TagRecord[] {
  return names.map((name) => {
    const tag = tags.find((each) => each.name === name);
    if (!tag) throw new Error(`No tag is seeded as ${name}`);
    return tag;
  });
}

export const mandatoryTags: readonly TagRecord[] = tagsNamed(...mandatory);

export function seedTags(store: Store): void {
  for (const tag of tags) tagsOf(store).put('Northfield', tag.id, tag);
}
