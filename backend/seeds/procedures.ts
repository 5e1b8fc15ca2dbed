import { buildProcedureHierarchy, type LinkedProcedure } from '../../src/core/records/procedures.ts';
import { isWithin, proceduresOf, type StoredProcedure } from '../families/procedures/tree.ts';
import type { Store } from '../store.ts';

interface Branch {
  [name: string]: Branch | string;
}

/** Names and durations; whatever has others below it takes half an hour. */
const tree: Branch = {
  Imaging: {
    CT: { 'CT Head': '00:00:30', 'CT Chest': '00:00:45', 'CT Abdomen': '00:00:45', 'CT Spine': '00:01:00' },
    MRI: {
      'MRI Brain': '00:00:45',
      'MRI Joint': { 'MRI Knee': { 'MRI Knee #1: left': '00:01:30', 'MRI Knee #2: right': '00:01:30' } },
    },
    Ultrasound: { 'Ultrasound Abdomen': '00:00:20', 'Ultrasound Heart': '00:00:40' },
    'X-Ray': { 'X-Ray Chest': '00:00:10', 'X-Ray Hand': '00:00:10' },
  },
  Nursing: {
    'Wound care': { Dressing: '00:00:20', 'Suture removal': '00:00:15' },
    Infusion: { 'Infusion short': '00:01:00', 'Infusion long': '01:00:00' },
    'Vital signs': '00:00:05',
    Injection: '00:00:05',
    'Catheter care': '00:00:30',
  },
  Laboratory: { 'Blood sample': '00:00:10', 'Urine sample': '00:00:05', Swab: '00:00:05' },
  Physiotherapy: { 'Back training': '00:00:45', 'Gait training': '00:00:30', 'Breathing exercises': '00:00:30' },
  Archive: { 'Archive scan': '00:00:00' },
};

function grow(branch: Branch, parents: StoredProcedure['allParentProcedures']): StoredProcedure[] {
  return Object.entries(branch).flatMap(([name, below], index) => {
    const id = `procedure-${name.toLowerCase().replace(/[^a-z0-9]+/g, '-')}`;
    const described = index % 2 === 0;
    const procedure: StoredProcedure = {
      id,
      name,
      duration: typeof below === 'string' ? below : '00:00:30',
      preSteps: described ? 'Confirm name and date of birth. Ask about allergies.' : '',
      postSteps: described ? 'Clean the equipment and note the time.' : '',
      description: described ? `${name} at the facility or at the patient's home.` : '',
      parentProcedure: parents.at(-1) ?? null,
      allParentProcedures: parents,
    };
    const path = [...parents, { procedureId: id, procedureName: name }];
    return [procedure, ...(typeof below === 'string' ? [] : grow(below, path))];
  });
}

const procedures: readonly StoredProcedure[] = grow(tree, []);

export function seededProcedure(name: string): StoredProcedure {
  const procedure = procedures.find((each) => each.name === name);
  if (!procedure) throw new Error(`No procedure is seeded as ${name}`);
  return procedure;
}

/** Procedures as order forms and specialists hold them. */
export function linksTo(...names: string[]): LinkedProcedure[] {
  return names.map((name) => buildProcedureHierarchy(seededProcedure(name)));
}

/** Everything below a procedure, without the procedure itself. */
export function below(...names: string[]): StoredProcedure[] {
  const tops = new Set(names.map((name) => seededProcedure(name).id));
  return procedures.filter((procedure) => isWithin(procedure, tops) && !tops.has(procedure.id));
}

export function seedProcedures(store: Store): void {
  const stored = proceduresOf(store);
  for (const procedure of procedures) stored.put('Northfield', procedure.id, procedure);
  const few = [...['Imaging', 'Laboratory'].map(seededProcedure), ...below('CT', 'Laboratory'), seededProcedure('CT')];
  for (const organization of ['Southbank', 'Harbourview']) {
    for (const procedure of few) stored.put(organization, procedure.id, procedure);
  }
}
