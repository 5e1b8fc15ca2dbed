import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { serve } from '@hono/node-server';
import { createApp } from './app.ts';
import { oneTimePasswordRules } from './families/users/one-time-passwords.ts';
import { seed } from './seeds/index.ts';
import { openSigner } from './signer.ts';
import { Store } from './store.ts';

const root = join(import.meta.dirname, '..');
const data = process.env['DATA'] ?? join(root, '.data');
const port = Number(process.env['PORT'] ?? 4200);
const hostname = process.env['HOST'] ?? '127.0.0.1';

function fail(message: string): never {
  console.error(message);
  process.exit(1);
}

if (!Number.isInteger(port) || port < 0 || port > 65535) fail(`PORT is not a port number: ${process.env['PORT']}`);

mkdirSync(data, { recursive: true });
const store = new Store(join(data, 'orvanta.sqlite'));
if (store.isEmpty()) seed(store);

/** Loopback has two names, and both lead here. */
let origins: string[] = [];
function listenAt(origin: string): void {
  const { protocol, port: ownPort } = new URL(origin);
  const local = ['localhost', '127.0.0.1'].map((name) => `${protocol}//${name}${ownPort && `:${ownPort}`}`);
  origins = local.includes(origin) ? [origin, ...local.filter((name) => name !== origin)] : [origin];
}

const app = createApp({
  store,
  signer: openSigner(store),
  origins: () => origins,
  oneTimePasswords: oneTimePasswordRules(process.env),
  site: join(root, 'dist/orvanta'),
});

const server = serve({ fetch: app.fetch, port, hostname }, (address) => {
  listenAt(process.env['ORIGIN'] ?? `http://localhost:${address.port}`);
  console.log(`Orvanta is ready: http://localhost:${address.port}`);
});
server.on('error', (error: NodeJS.ErrnoException) => {
  fail(error.code === 'EADDRINUSE' ? `Port ${port} is in use. Choose another one with PORT.` : error.message);
});
