import { Hono } from 'hono';
import { bodyOf } from '../input.ts';

const longest = 5000;

/** Receives telemetry and keeps it for tests. */
export function telemetry(): Hono {
  const records: unknown[] = [];
  const app = new Hono();
  app.post('/', async (c) => {
    const body = bodyOf(await c.req.text());
    const sent = Array.isArray(body) ? (body as unknown[]) : [body];
    records.push(...sent);
    records.splice(0, records.length - longest);
    return c.json({ itemsReceived: sent.length, itemsAccepted: sent.length, errors: [] });
  });
  app.get('/', (c) => c.json(records));
  return app;
}
