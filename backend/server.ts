import { mkdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { serve } from '@hono/node-server';
import { createApp } from './app.ts';
import { seed } from './seeds/index.ts';
import { openSigner } from './signer.ts';
import { damaged, storageFault, Store } from './store.ts';

const root = join(import.meta.dirname, '..');

/** An error at start that the user can fix. Its message is one line. */
export class StartFailure extends Error {}

export interface ServerSettings {
  /** With 0 any free port is used. */
  port: number;
  host: string;
  /** Folder of the database. */
  data: string;
  /** The public address, if it differs from host and port, and those under which the application calls besides. */
  origins?: string[];
}

type Environment = Readonly<Record<string, string | undefined>>;

export function readSettings(environment: Environment): ServerSettings {
  const port = Number(environment['PORT'] || 4200);
  if (!Number.isInteger(port) || port < 0 || port > 65535) {
    throw new StartFailure(`PORT is not a port number: ${environment['PORT']}`);
  }
  const origins = environment['ORIGIN'] ? environment['ORIGIN'].split(',') : [];
  const wrong = origins.find((origin) => !/^https?:$/.test(URL.parse(origin)?.protocol ?? ''));
  if (wrong !== undefined) {
    throw new StartFailure(`ORIGIN is not an address like "https://orvanta.example": ${wrong}`);
  }
  return {
    port,
    host: environment['HOST'] || '127.0.0.1',
    data: environment['DATA'] || join(root, '.data'),
    origins: origins.map((origin) => new URL(origin).origin),
  };
}

/** The addresses of the application. This machine has two names for itself, and both work. */
function addressesOf(origins: readonly string[] = [], port: number): string[] {
  const own = `http://localhost:${port}`;
  const main = new URL(origins[0] ?? own);
  if (!['localhost', '127.0.0.1'].includes(main.hostname)) return [...origins];
  // Another server on this machine may serve the application and leave only the calls to this one.
  const names = [main, new URL(own)].flatMap(({ protocol, port }) =>
    ['localhost', '127.0.0.1'].map((name) => new URL(`${protocol}//${name}:${port}`).origin),
  );
  return [...new Set([main.origin, ...names, ...origins])];
}

const fileName = 'orvanta.sqlite';

export function openStore(data: string): Store {
  try {
    mkdirSync(data, { recursive: true, mode: 0o700 });
    const store = new Store(join(data, fileName));
    if (!store.isWhole()) {
      store.close();
      throw new StartFailure(damaged);
    }
    if (store.isEmpty()) seed(store);
    return store;
  } catch (error) {
    const { code, errstr } = error as { code?: string; errstr?: string };
    if (!code) throw error;
    throw new StartFailure(
      storageFault(error) ?? `Cannot write to ${data} (${errstr ?? code}). Choose another folder with DATA.`,
    );
  }
}

/** Restores the seeds, even if the file is damaged. */
export function resetStore(data: string): void {
  let store: Store;
  try {
    store = openStore(data);
  } catch (error) {
    if ((error as Error).message !== damaged) throw error;
    for (const part of ['', '-wal', '-shm']) rmSync(join(data, fileName + part), { force: true });
    store = openStore(data);
  }
  store.transaction(() => {
    // Keep the signing key, so that users stay signed in.
    store.clear('signing-key');
    seed(store);
  });
  store.close();
}

export function listenFailure(
  error: NodeJS.ErrnoException,
  { port, host }: Pick<ServerSettings, 'port' | 'host'>,
): Error {
  switch (error.code) {
    case 'EADDRINUSE':
      return new StartFailure(`Port ${port} is in use. Choose another one with PORT.`);
    case 'EACCES':
      return new StartFailure(`Port ${port} is not open to you. Choose one above 1023 with PORT.`);
    case 'EADDRNOTAVAIL':
    case 'ENOTFOUND':
      return new StartFailure(`This machine has no address ${host}. Choose another one with HOST.`);
    default:
      return error;
  }
}

const stores = new Set<Store>();

function closeAndExit(): never {
  for (const store of stores) store.close();
  process.exit(0);
}

/** Serves application and backend, and returns their address. */
export function startServer(settings: ServerSettings): Promise<string> {
  const store = openStore(settings.data);
  let origins: string[] = [];
  const app = createApp({
    store,
    signer: openSigner(store),
    origins: () => origins,
    site: join(root, 'dist/orvanta'),
  });
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: app.fetch, port: settings.port, hostname: settings.host }, (address) => {
      origins = addressesOf(settings.origins, address.port);
      resolve(origins[0]!);
    });
    server.on('error', (error: NodeJS.ErrnoException) => reject(listenFailure(error, settings)));
    if (!stores.size) for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, closeAndExit);
    stores.add(store);
  });
}

/** Prints the message of an error and ends the program. */
export function fail(error: unknown): never {
  const { code, path } = error as NodeJS.ErrnoException;
  if (error instanceof StartFailure) console.error(error.message);
  else if (path && ['EACCES', 'EPERM', 'EROFS'].includes(code ?? '')) console.error(`Cannot write to ${path}.`);
  else console.error(error);
  process.exit(1);
}
