import type { LinkedProcedure } from '../../../core/records/procedures';
import type { ServiceRequest } from '../../../core/records/service-requests';
import type { CredentialRecord, UserRecord } from '../../../core/records/users';
import { expiredCredentials, specialistEntry } from './specialist-entry';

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
});

describe('expiredCredentials', () => {
  const ending = (...dates: string[]) => dates.map((expiryDate) => ({ expiryDate }) as CredentialRecord);
  const now = new Date('2026-03-05T12:00:00.000Z');

  it.each([
    [undefined, ''],
    [ending('9999-12-31T00:00:00.000Z', '2026-03-05T12:00:00.000Z'), ''],
    [ending('2026-03-05T11:59:59.999Z', '2027-01-01T00:00:00.000Z'), 'Expired Credential'],
    [ending('2020-01-01T00:00:00.000Z', '2026-03-04T23:00:00.000Z'), 'Expired Credentials'],
  ])('tells how many have ended', (credentials, text) => {
    expect(expiredCredentials(credentials, now)).toBe(text);
  });
});
