import { expiredCredentials } from './credentials';
import type { CredentialRecord } from './users';

it.each([
  [undefined, 0],
  [['9999-12-31T00:00:00.000Z', '2026-03-05T12:00:00.000Z', ''], 0],
  [['2026-03-05T11:59:59.999Z', '2026-03-05T13:30:00+02:00', '2027-01-01T00:00:00Z'], 2],
])('credentials that end at %s', (dates, count) => {
  const credentials = dates?.map((expiryDate) => ({ expiryDate }) as CredentialRecord);
  expect(expiredCredentials(credentials, Date.parse('2026-03-05T12:00:00Z'))).toHaveLength(count);
});
