import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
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
/** The others are compressed as they are. */
const compressible = /^text\/|json$|svg\+xml$|javascript$/;

const compress: Record<string, (content: NonSharedBuffer) => Promise<NonSharedBuffer>> = {
  br: (content) => promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: (content) => promisify(gzip)(content),
};

/** Compressed files by their path, way of compression and time of change. */
const compressed = new Map<string, Promise<NonSharedBuffer>>();

function nameOf(path: string): string | undefined {
  try {
    return normalize(decodeURIComponent(path));
  } catch {
    return undefined;
  }
}

/** The way of compression that the browser understands and that is worth it. */
function encodingFor(accepted: string, type: string, size: number): string | undefined {
  if (size < 1024 || !compressible.test(type)) return undefined;
  const offered = accepted.split(',').map((each) => each.trim());
  return Object.keys(compress).find((way) => offered.some((each) => each === way || each.startsWith(`${way};q=1`)));
}

/** Files of the built application; any other address without an ending is one of its pages. */
export async function page(site: string, method: string, path: string, accepted = ''): Promise<Response> {
  const refuse = (status: number): Response => new Response(null, { status, headers: securityHeaders });
  if (method !== 'GET' && method !== 'HEAD') return refuse(405);
  const name = nameOf(path);
  const file = name && join(site, name);
  if (!file || name.includes('\0') || (!file.startsWith(site + sep) && file !== site + sep)) return refuse(404);
  const type = types[extname(name)];
  const source = type ? file : join(site, 'index.html');
  const [content, state] = await Promise.all([readFile(source), stat(source)]).catch(() => []);
  if (!content || !state) return refuse(404);

  const encoding = encodingFor(accepted, type ?? 'text/html', content.length);
  let body = content;
  if (encoding) {
    const key = `${encoding} ${state.mtimeMs} ${source}`;
    if (!compressed.has(key)) compressed.set(key, compress[encoding]!(content));
    body = await compressed.get(key)!;
  }
  const hashed = /^.(main|chunk|styles)-[\w-]{8}\.(js|css)$/.test(name);
  return new Response(new Uint8Array(body), {
    headers: {
      ...securityHeaders,
      'content-type': type ?? 'text/html',
      'cache-control': hashed ? 'public, max-age=31536000, immutable' : 'no-cache',
      vary: 'accept-encoding',
      ...(encoding ? { 'content-encoding': encoding } : {}),
    },
  });
}
