import { readInstant } from '../time/texts.ts';
import { appointmentOf } from './appointment-span.ts';
import type { ServiceRequest } from './service-requests.ts';
import type { CredentialRecord } from './users.ts';

/** A credential is valid until the end of its last day, but the record holds the midnight at which that day begins. */
const day = 24 * 60 * 60_000;

/** The credentials that are no longer valid. A specialist who has any is not sent to requests. */
export function expiredCredentials(
  credentials: readonly CredentialRecord[] | null | undefined,
  now = Date.now(),
): readonly CredentialRecord[] {
  return (credentials ?? []).filter(
    ({ expiryDate }) => (readInstant(expiryDate)?.epochMilliseconds ?? Infinity) + day <= now,
  );
}

/** The credentials that are not valid on the day of the appointment, or are not valid any more. */
export function credentialsMissingFor(
  request: Pick<ServiceRequest, 'startDate' | 'endDate' | 'procedures'>,
  credentials: readonly CredentialRecord[] | null | undefined,
): readonly CredentialRecord[] {
  return expiredCredentials(credentials, Math.max(appointmentOf(request)?.from ?? 0, Date.now()));
}
