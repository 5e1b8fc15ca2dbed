import { expiredCredentials } from './credentials';
import type { CredentialRecord } from './users';

it.each([
  [undefined, 0],
  [['9999-12-31T00:00:00.000Z', '2026-03-05T00:00:00.000Z', ''], 0],
  // Berlin's 5 March, which is still going on, and its 4 March
  [['2026-03-04T23:00:00.000Z', '2026-03-03T23:00:00.000Z'], 1],
  [['2026-03-04T12:00:00.000Z', '2026-03-04T13:59:59+02:00', '2027-01-01T00:00:00Z'], 2],
])('credentials that end at %s', (dates, count) => {
  const credentials = dates?.map((expiryDate) => ({ expiryDate }) as CredentialRecord);
  expect(expiredCredentials(credentials, Date.parse('2026-03-05T12:00:00Z'))).toHaveLength(count);
});
