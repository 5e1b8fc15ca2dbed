import { readInstant } from '../time/texts.ts';
import type { CredentialRecord } from './users.ts';

/** Stored is the midnight with which the last day begins, on the clocks of whoever entered it. */
const day = 24 * 60 * 60_000;

/** Nobody is sent to a request with one of these. A credential is valid on its last day. */
export function expiredCredentials(
  credentials: readonly CredentialRecord[] | null | undefined,
  now = Date.now(),
): readonly CredentialRecord[] {
  return (credentials ?? []).filter(
    ({ expiryDate }) => (readInstant(expiryDate)?.epochMilliseconds ?? Infinity) + day <= now,
  );
}
