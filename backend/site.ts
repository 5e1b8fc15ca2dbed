import { readFile } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { encodingsIn } from './compression.ts';
import { securityHeaders } from './security-headers.ts';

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
/** The build stores compressed copies beside the files. */
const copies = { br: '.br', gzip: '.gz' } as const;

/** The addresses of these pages contain a key. Browsers must not pass it on with the calls of the page. */
const keyed = /^\/ovelapp(ointment|t)\/?$/i;

function nameOf(path: string): string | undefined {
  try {
    return normalize(decodeURIComponent(path));
  } catch {
    return undefined;
  }
}

/** The compressed copy of a file that the browser understands, or else the file. */
async function contentOf(file: string, accepted: string): Promise<{ content?: NonSharedBuffer; encoding?: string }> {
  for (const encoding of encodingsIn(accepted)) {
    const content = await readFile(file + copies[encoding]).catch(() => undefined);
    if (content) return { content, encoding };
  }
  const content = await readFile(file).catch(() => undefined);
  return content ? { content } : {};
}

/** Files of the built application; any other address without an ending is one of its pages. */
export async function page(site: string, method: string, path: string, accepted = ''): Promise<Response> {
  const refuse = (status: number): Response => new Response(null, { status, headers: securityHeaders });
  if (method !== 'GET' && method !== 'HEAD') return refuse(405);
  const name = nameOf(path);
  const file = name && join(site, name);
  if (!file || name.includes('\0') || (!file.startsWith(site + sep) && file !== site + sep)) return refuse(404);
  const type = types[extname(name)];
  const { content, encoding } = await contentOf(type ? file : join(site, 'index.html'), accepted);
  if (!content) return refuse(404);

  const isHashed = /^.(main|chunk|styles)-[\w-]{8}\.(js|css)$/.test(name);
  // Scripts, styles and fonts need no policy of their own: that of the page applies.
  const isPart = isHashed || type?.startsWith('font/');
  return new Response(new Uint8Array(content), {
    headers: {
      ...(isPart ? { 'x-content-type-options': 'nosniff' } : securityHeaders),
      'content-type': type ?? 'text/html',
      'cache-control': isHashed ? 'public, max-age=31536000, immutable' : 'no-cache',
      vary: 'accept-encoding',
      ...(encoding ? { 'content-encoding': encoding } : {}),
      ...(keyed.test(path) ? { 'referrer-policy': 'no-referrer' } : {}),
    },
  });
}
