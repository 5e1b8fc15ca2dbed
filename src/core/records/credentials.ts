import { readInstant } from '../time/texts.ts';
import type { CredentialRecord } from './users.ts';

/** Nobody is sent to a request with one of these. */
export function expiredCredentials(
  credentials: readonly CredentialRecord[] | null | undefined,
  now = Date.now(),
): readonly CredentialRecord[] {
  return (credentials ?? []).filter(({ expiryDate }) => (readInstant(expiryDate)?.epochMilliseconds ?? Infinity) < now);
}
