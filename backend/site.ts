import { readFile } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';

const types: Record<string, string> = {
  '.css': 'text/css',
  '.htm': 'text/html',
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

/** Pages whose address holds a key; browsers would tell it to whatever the page calls. */
const keyed = /^\/ovelapp(ointment|t)\/?$/i;

function nameOf(path: string): string | undefined {
  try {
    return normalize(decodeURIComponent(path));
  } catch {
    return undefined;
  }
}

/** Files of the built application; any other address without an ending is one of its pages. */
export async function page(site: string, method: string, path: string): Promise<Response> {
  if (method !== 'GET' && method !== 'HEAD') return new Response(null, { status: 405 });
  const name = nameOf(path);
  const file = name && join(site, name);
  if (!file || name.includes('\0') || (!file.startsWith(site + sep) && file !== site + sep)) {
    return new Response(null, { status: 404 });
  }
  const type = types[extname(name)];
  const content = await readFile(type ? file : join(site, 'index.html')).catch(() => undefined);
  if (!content) return new Response(null, { status: 404 });
  const hashed = /-[A-Z0-9]{8}\.\w+$/.test(name);
  return new Response(new Uint8Array(content), {
    headers: {
      'content-type': type ?? 'text/html',
      'cache-control': hashed ? 'public, max-age=31536000, immutable' : 'no-cache',
      ...(keyed.test(path) ? { 'referrer-policy': 'no-referrer' } : {}),
    },
  });
}
