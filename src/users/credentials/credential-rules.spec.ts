import type { CredentialRecord } from '../../core/records/users';
import { credentialFaults, type CredentialEntry, entryOf, expiryText, recordOf, withExpiry } from './credential-rules';

const berlin = 'Europe/Berlin';
const stored: CredentialRecord = {
  name: 'CT License',
  credentialId: 'CT-1',
  issuingOrg: 'Board, North',
  issueDate: '2024-05-01T22:00:00.000Z',
  expiryDate: '2026-05-01T22:00:00.000Z',
  isExpiryAvailable: true,
};

describe('credentials', () => {
  it.each([
    ['2026-05-02T23:30+02:00[Europe/Berlin]', 'May 2, 2026'],
    ['2026-05-03T00:30+02:00[Europe/Berlin]', 'Credential Expired'],
    ['2026-05-01T18:30-04:00[America/New_York]', 'May 1, 2026'],
    ['2026-05-02T00:30-04:00[America/New_York]', 'Credential Expired'],
  ])('tell at %s that they end: %s', (now, text) => {
    expect(expiryText(stored, 'MMM d, yyyy', Temporal.ZonedDateTime.from(now))).toBe(text);
  });

  it('keep the moments of days that were left alone, in whatever zone they are opened', () => {
    const entry = entryOf(stored, 'America/New_York');
    expect(entry).toMatchObject({ issueDate: '05/01/2024', expiryDate: '05/01/2026' });
    const renamed = recordOf({ ...entry, name: 'CT' }, stored, 'America/New_York');
    expect(renamed).toEqual({ ...stored, name: 'CT' });
    const moved = recordOf({ ...entryOf(stored, berlin), expiryDate: '05/01/2024' }, stored, berlin);
    expect(moved.expiryDate).toBe('2024-04-30T22:00:00.000Z');
  });

  it('without an end lie far ahead for whoever compares the dates alone', () => {
    const endless = recordOf(withExpiry(entryOf(stored, berlin), false), stored, berlin);
    expect([endless.expiryDate, expiryText(endless, 'MM/DD/YYYY')]).toEqual(['9999-12-30T23:00:00.000Z', 'NA']);
    expect(entryOf(endless, berlin).expiryDate).toBe('12/31/9999');
    expect(recordOf(entryOf({ ...endless, expiryDate: null }), { ...endless, expiryDate: null }).expiryDate).toMatch(
      /^9999/,
    );
  });

  it('have no end that nobody has entered', () => {
    const fresh = entryOf(undefined);
    const again = withExpiry(withExpiry(fresh, false), true);
    expect([fresh.expiryDate, again.expiryDate, credentialFaults(fresh).get('expiryDate')]).toEqual([
      '',
      '',
      'This is a mandatory field',
    ]);
  });

  it.each<[Partial<CredentialEntry>, string[]]>([
    [{}, []],
    [{ issueDate: '05/02/2026' }, []],
    [{ issueDate: '05/03/2026' }, ['expiryDate']],
    [{ expiryDate: '' }, ['expiryDate']],
    [{ expiryDate: '', issueDate: '13/45/2024' }, ['issueDate', 'expiryDate']],
    [{ name: '', credentialId: 'a'.repeat(51), issuingOrg: 'A#B' }, ['name', 'credentialId', 'issuingOrg']],
  ])('judge %o', (change, fields) => {
    expect([...credentialFaults({ ...entryOf(stored, berlin), ...change }).keys()]).toEqual(fields);
  });
});
