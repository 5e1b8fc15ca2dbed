import { once } from 'node:events';
import { copyFileSync, mkdtempSync, rmSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { serve } from '@hono/node-server';
import type { Stage } from './settled.ts';

/*
 * The local backend of the journeys, one process for each worker of Playwright. Each journey begins it anew, with the data
 * of the first day and the time that the journey begins at.
 */

let ahead = 0;
const RealDate = Date;
globalThis.Date = class extends RealDate {
  constructor(...parts: [] | [number]) {
    super(...((parts.length ? parts : [RealDate.now() + ahead]) as [number]));
  }
  static override now(): number {
    return RealDate.now() + ahead;
  }
} as DateConstructor;

// Loaded after the clock is set, as whatever reads the time at once.
const { createApp } = await import('../backend/app.ts');
const { seed } = await import('../backend/seeds/index.ts');
const { openSigner } = await import('../backend/signer.ts');
const { Store } = await import('../backend/store.ts');
const { settle } = await import('./settled.ts');

const folder = mkdtempSync(join(tmpdir(), 'orvanta-'));
const seeds = join(folder, 'seeds.sqlite');
let origin = '';
let seededFor: number | undefined;
let journeys = 0;
let app: ReturnType<typeof createApp>;
let store: InstanceType<typeof Store>;

function begin(now: number): void {
  ahead = now - RealDate.now();
  if (seededFor !== now) {
    rmSync(seeds, { force: true });
    const first = new Store(seeds);
    seed(first);
    openSigner(first);
    first.close();
    seededFor = now;
  }
  // The store before it stays open, as the last calls of the journey before may still come.
  const data = join(folder, `${++journeys}.sqlite`);
  copyFileSync(seeds, data);
  store = new Store(data);
  app = createApp({
    store,
    signer: openSigner(store),
    origins: () => [origin, origin.replace('localhost', '127.0.0.1')],
    site: join(import.meta.dirname, '../dist/orvanta'),
  });
}

/** Begins anew at a time, lets so many milliseconds pass, or lets the new organization have people and procedures. */
export type Order = { begin: number } | { pass: number } | { settle: Stage };

const server = serve({
  port: 0,
  hostname: '127.0.0.1',
  fetch: async (request: Request) => {
    const answer = await app.fetch(request);
    // Node.js would write the real time.
    if (request.url.includes('/api/')) answer.headers.set('date', new Date().toUTCString());
    return answer;
  },
});
// A journey may ask again after any pause, by a connection that would just be closing.
(server as Server).keepAliveTimeout = 0;
await once(server, 'listening');
origin = `http://localhost:${(server.address() as AddressInfo).port}`;

process.on('message', (order: Order) => {
  if ('settle' in order) settle(store, order.settle);
  else if ('begin' in order) begin(order.begin);
  else ahead += order.pass;
  process.send!(origin);
});
process.on('disconnect', () => {
  rmSync(folder, { recursive: true, force: true });
  process.exit();
});
