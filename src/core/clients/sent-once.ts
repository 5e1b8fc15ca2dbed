import { defer, type Observable, tap } from 'rxjs';

/** By this header the backend knows what it has got already: it then answers as it did the first time. */
export const keyHeader = 'idempotency-key';

/**
 * Sends what a form creates. Whoever presses again, because the answer was lost on the way, creates nothing twice. It is
 * made with its form, and counts on once an answer has told how things stand.
 */
export class SentOnce {
  private key = crypto.randomUUID();

  send<T>(call: (headers: Record<string, string>) => Observable<T>): Observable<T> {
    const renew = () => (this.key = crypto.randomUUID());
    return defer(() => call({ [keyHeader]: this.key })).pipe(
      tap({
        next: renew,
        // It has arrived before, with other content. The user has read so: the next press is meant.
        error: (failure: { status?: number } | null) => failure?.status === 409 && renew(),
      }),
    );
  }
}
