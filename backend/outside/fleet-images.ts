import { Hono } from 'hono';

/** A scanner seen from the front: the ring with its light, the table before it, on a floor. */
const scanner = (tint: string): string => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200">
  <rect width="320" height="200" fill="#f1f5f9"/>
  <rect y="164" width="320" height="36" fill="#e0e8f0"/>
  <rect x="70" y="22" width="180" height="148" rx="34" fill="#fff" stroke="#b8c6d6" stroke-width="2"/>
  <rect x="70" y="150" width="180" height="20" rx="6" fill="${tint}"/>
  <circle cx="160" cy="92" r="50" fill="${tint}" opacity=".28"/>
  <circle cx="160" cy="92" r="42" fill="#0c2f5a"/>
  <path d="M124 104h72l-6 14h-60z" fill="#dbe5ef"/>
  <path d="M118 118h84l14 60H104z" fill="#fff" stroke="#b8c6d6" stroke-width="2"/>
  <path d="M128 118h64l8 42h-80z" fill="${tint}" opacity=".5"/>
  <circle cx="226" cy="52" r="5" fill="#0c7039"/>
</svg>`;

/** By material number. */
const pictures: Record<string, string> = {
  10001: scanner('#1976d2'),
  10002: scanner('#3d8f8a'),
  10004: scanner('#7a6fb0'),
};

/** The pictures of the maker's equipment. Not every material has one. */
export function fleetImages(): Hono {
  const app = new Hono();
  app.get('/static/images/:file', (c) => {
    const [, material = ''] = /^(\w+)\.jpg$/.exec(c.req.param('file')) ?? [];
    const picture = Object.hasOwn(pictures, material) ? pictures[material] : undefined;
    if (!picture) return c.json({ errorMessage: 'There is no picture of this equipment' }, 404);
    return c.body(picture, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'public, max-age=86400' });
  });
  return app;
}
