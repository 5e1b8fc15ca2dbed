import { readFile } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { Hono } from 'hono';
import { type Caller, Failure } from './endpoint.ts';
import { endpoints } from './families/index.ts';
import { Router } from './router.ts';
import type { Store } from './store.ts';

const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain',
  '.webmanifest': 'application/manifest+json',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

const nobody: Caller = { id: '', role: 'Requester', organization: '' };

export function createApp(options: { store: Store; site: string }): Hono {
  const router = new Router(endpoints);
  const app = new Hono();

  app.onError((error, c) => {
    if (error instanceof Failure) return c.json({ errorMessage: error.message }, error.status as 400);
    console.error(error);
    return c.json({ errorMessage: 'An error occurred, please try again later' }, 500);
  });

  app.all('*', async (c) => {
    const address = new URL(c.req.url);
    const match = router.find(c.req.method, address.pathname);
    if (!match) return page(options.site, address.pathname);
    const text = await c.req.text();
    const answer = await match.endpoint.answer({
      store: options.store,
      caller: nobody,
      params: match.params,
      query: new Map([...address.searchParams].map(([name, value]) => [name.toLowerCase(), value])),
      body: text ? JSON.parse(text) : undefined,
      headers: c.req.raw.headers,
      origin: address.origin,
    });
    return answer instanceof Response ? answer : c.json(answer as object);
  });

  return app;
}

/** Files of the built application; any other address without an ending is one of its pages. */
async function page(site: string, path: string): Promise<Response> {
  const name = normalize(decodeURIComponent(path));
  const file = join(site, name);
  if (!file.startsWith(site + sep) && file !== site + sep) return new Response(null, { status: 404 });
  const type = types[extname(name)];
  const content = await readFile(type ? file : join(site, 'index.html')).catch(() => undefined);
  if (!content) return new Response(null, { status: 404 });
  const hashed = /-[A-Z0-9]{8}\.\w+$/.test(name);
  return new Response(content, {
    headers: {
      'content-type': type ?? 'text/html',
      'cache-control': hashed ? 'public, max-age=31536000, immutable' : 'no-cache',
    },
  });
}
