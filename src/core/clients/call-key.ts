import { environment } from '../environment';

/** The backend recognises a repeated call by this header, and answers it as it did the first time. */
export const keyHeader = 'idempotency-key';

/** The header with a call's key, if the services know it. */
export function keyed(key: string): Record<string, string> {
  return environment.knowsRepeatedCalls ? { [keyHeader]: key } : {};
}
