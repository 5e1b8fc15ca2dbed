import { credentialsMissingFor, expiredCredentials } from './credentials';
import type { ServiceRequest } from './service-requests';
import type { CredentialRecord } from './users';

const ending = (...dates: string[]) => dates.map((expiryDate) => ({ expiryDate }) as CredentialRecord);

it.each([
  [undefined, 0],
  [['9999-12-31T00:00:00.000Z', '2026-03-05T00:00:00.000Z', ''], 0],
  // 5 March of Berlin, Auckland and Honolulu, which is still going on, and Berlin's 4 March
  [['2026-03-04T23:00:00.000Z', '2026-03-04T11:00:00Z', '2026-03-05T10:00:00Z', '2026-03-03T23:00:00.000Z'], 1],
  [['2026-03-04T00:00:00.000Z', '2026-03-04T11:59:59+02:00', '2027-01-01T00:00:00Z'], 2],
])('credentials that end at %s', (dates, count) => {
  const credentials = dates && ending(...dates);
  expect(expiredCredentials(credentials, Temporal.PlainDate.from('2026-03-05'))).toHaveLength(count);
});

it.each([
  ['America/New_York', '2099-03-06T04:30:00Z', 0],
  ['America/New_York', '2099-03-06T05:30:00Z', 1],
  ['Pacific/Auckland', '2099-03-05T10:30:00Z', 0],
  ['Pacific/Auckland', '2099-03-05T11:30:00Z', 1],
])('a credential is valid in %s until midnight there: %s', (id, startDate, count) => {
  const request = { startDate, facilityLocation: { timeZoneInfo: { id } } } as ServiceRequest;
  expect(credentialsMissingFor(request, ending('2099-03-05T00:00:00.000Z'))).toHaveLength(count);
});
