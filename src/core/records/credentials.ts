import { readInstant } from '../time/texts.ts';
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
