import { createHash } from 'node:crypto';
import { Failure } from './endpoint.ts';
import type { Store } from './store.ts';

interface FirstAnswer {
  id: string;
  /** The hash of the sent body. */
  sent: string;
  at: number;
  answer: unknown;
}

const day = 24 * 60 * 60_000;

const hashOf = (value: unknown): string => createHash('sha256').update(JSON.stringify(value)).digest('base64url');

/**
 * Runs a call only once for each `idempotency-key`. If it is sent again, because the answer was lost, the first answer
 * is returned. `sender` identifies caller and call, so that keys of others do not matter. A failed call is not
 * remembered and runs again. Call this within the transaction.
 */
export function once<T>(
  store: Store,
  { headers, sender, body }: { headers: Headers; sender: readonly string[]; body: unknown },
  run: () => T,
): T {
  const key = headers.get('idempotency-key');
  if (!key) return run();
  const answers = store.collection<FirstAnswer>('first-answers');
  const id = hashOf([...sender, key]);
  const sent = hashOf(body ?? null);
  const first = answers.get('', id);
  const now = Date.now();
  if (first && now - first.at < day) {
    if (first.sent === sent) return first.answer as T;
    const text = 'An earlier attempt has arrived already. Please look at it first: pressing again sends a second one';
    throw new Failure(422, text);
  }
  const answer = run();
  // Files and promises cannot be stored, so these calls run again.
  if (answer instanceof Response || answer instanceof Promise) return answer;
  for (const old of answers.all('')) if (now - old.at >= day) answers.remove('', old.id);
  answers.put('', id, { id, sent, at: now, answer });
  return answer;
}
