import type { LinkedProcedure } from '../../core/records/procedures';
import type { ServiceRequest } from '../../core/records/service-requests';
import type { UserRecord } from '../../core/records/users';
import { inPlaces, type SpecialistEntry, specialistEntry } from './specialist-entry';

const procedure = (path: string): LinkedProcedure => ({
  procedureId: path.toLowerCase(),
  procedureName: path.slice(path.lastIndexOf('>') + 1),
  parentHierarchy: path,
});

describe('specialistEntry', () => {
  const request = {
    procedures: [
      { id: 'swab', allParentProcedures: [] },
      { id: 'ct head', allParentProcedures: [{ procedureId: 'imaging' }, { procedureId: 'imaging>ct' }] },
    ],
  } as unknown as ServiceRequest;
  const user = {
    id: 'hana.berg@example.org',
    firstName: 'Hana',
    lastName: 'Berg',
    procedures: ['Nursing', 'Imaging', 'Archive', 'Swab'].map(procedure),
  } as UserRecord;

  it('puts the procedures first that cover the request, finer ones included', () => {
    const entry = specialistEntry(user, request);
    const names = (list: LinkedProcedure[]): string => list.map(({ procedureName }) => procedureName).join();
    expect(names(entry.procedures)).toBe('Swab,Imaging,Nursing,Archive');
    expect(names(entry.requestMatchingProcedures)).toBe('Swab,Imaging');
    expect(entry.services).toBe('Nursing,Imaging,Archive,Swab');
  });

  it('names the mandatory tags of the request that somebody lacks', () => {
    const tag = (name: string, isMandatoryTag: boolean) => ({ id: name, name, isMandatoryTag });
    const tagged = {
      ...request,
      tags: [tag('Badge', true), tag('Hygiene', true), tag('Weekend', false)],
    } as ServiceRequest;
    const missingOf = (...tags: string[]) =>
      specialistEntry({ ...user, tags: tags.map((name) => tag(name, true)) } as UserRecord, tagged).missingTags;
    expect(specialistEntry(user, tagged).missingTags).toBe('Missing: Badge, Hygiene');
    expect(missingOf('Hygiene')).toBe('Missing: Badge');
    expect(missingOf('Badge', 'Hygiene')).toBe('');
  });
});

describe('inPlaces', () => {
  it('moves nobody when the list is read again', () => {
    const list = (names: string) => names.split(' ').map((id) => ({ id }) as SpecialistEntry);
    const places = inPlaces(list('Ann Bob Cid'), list('Dan Cid Bob'));
    expect(places.map(({ id, isGone }) => (isGone ? `(${id})` : id)).join(' ')).toBe('(Ann) Bob Cid Dan');
  });
});
