import { defer, type Observable, tap } from 'rxjs';
import { environment } from '../environment';

/** The backend recognises a repeated call by this header, and answers it as it did the first time. */
export const keyHeader = 'idempotency-key';

/** The header with a call's key, if the services know it. */
export function keyed(key: string): Record<string, string> {
  return environment.knowsRepeatedCalls ? { [keyHeader]: key } : {};
}

/**
 * Sends the record that a form creates. All attempts carry the same key, even if the user has corrected something in
 * between, so that nothing is created twice when an answer is lost and the user presses again. Each form needs an object
 * of its own.
 */
export class SentOnce {
  private key = crypto.randomUUID();

  send<T>(call: (headers: Record<string, string>) => Observable<T>): Observable<T> {
    const renew = () => (this.key = crypto.randomUUID());
    return defer(() => call(keyed(this.key))).pipe(
      tap({
        next: renew,
        // The first attempt did arrive, but with other content. The user has been told, so the next press creates
        // another one.
        error: (failure: { status?: number } | null) => failure?.status === 409 && renew(),
      }),
    );
  }
}
