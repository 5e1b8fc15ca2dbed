import type { Context } from 'hono';
import { streamSSE } from 'hono/streaming';
import type { PushMessagePayload } from '../../src/core/records/notifications.ts';
import { sameId } from '../access.ts';
import type { Collection, Store } from '../store.ts';

interface WebRegistration {
  token: string;
  user: string;
}

/** Browsers that want push messages, by their token. */
export function webRegistrationsOf(store: Store): Collection<WebRegistration> {
  return store.collection('web-push');
}

/** The open connections of pages that listen for messages, by the token of their browser. */
const listeners = new Map<string, Set<(payload: PushMessagePayload) => void>>();

/** Sends to all pages that the user has open. */
export function push(store: Store, userId: string, payload: PushMessagePayload): void {
  for (const { token, user } of webRegistrationsOf(store).all('')) {
    if (!sameId(user, userId)) continue;
    for (const tell of listeners.get(token) ?? []) tell(payload);
  }
}

export function pushStream(c: Context): Response {
  const token = c.req.param('token') ?? '';
  return streamSSE(c, async (stream) => {
    const tell = (payload: PushMessagePayload): void => {
      void stream.writeSSE({ data: JSON.stringify({ data: payload }) });
    };
    const others = listeners.get(token) ?? new Set();
    listeners.set(token, others.add(tell));
    const closed = new Promise<void>((resolve) => stream.onAbort(resolve));
    // Send something at once, so that proxies and the page see that the stream is open.
    await stream.write(': open\n\n');
    await closed;
    others.delete(tell);
    if (!others.size) listeners.delete(token);
  });
}
