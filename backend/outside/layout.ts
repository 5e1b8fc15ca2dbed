import { html, raw } from 'hono/html';

export type Markup = ReturnType<typeof html>;

const style = `
  @font-face { font-family: 'valdren sans'; font-weight: 400; font-display: swap; src: url('/assets/fonts/vdsan03.woff2') format('woff2'); }
  @font-face { font-family: 'valdren sans'; font-weight: 700; font-display: swap; src: url('/assets/fonts/vdsan08.woff2') format('woff2'); }
  :root {
    --line: rgba(10, 46, 92, .12); --tint: rgba(10, 46, 92, .05); --accent: #1460b8; --ink: #10253c; --soft: #3d5268;
    color: var(--ink); background: #f1f5f9; font: 1rem/1.5 'valdren sans', system-ui, sans-serif;
  }
  * { box-sizing: border-box; }
  body { margin: 0; min-height: 100vh; padding: clamp(1rem, 4vw, 3rem) 1rem; }
  .sheet { max-width: 62rem; margin: 0 auto; background: #fff; border-radius: .75rem; padding: clamp(1.25rem, 4vw, 2.5rem);
    box-shadow: 0 0 0 .0625rem rgba(10, 46, 92, .08), 0 .125rem .5rem rgba(10, 46, 92, .08); }
  .brand { display: flex; align-items: center; gap: .5rem; font-weight: 700; }
  .brand svg { width: 2rem; height: 2rem; }
  h1 { margin: 1.25rem 0 .25rem; font-size: clamp(1.5rem, 4vw, 2rem); line-height: 1.2; font-weight: 700; }
  h2 { margin: 1.75rem 0 0; font-size: 1.125rem; font-weight: 700; }
  h3 { margin: 1rem 0 .5rem; font-size: .875rem; font-weight: 400; color: var(--soft); }
  p { margin: .25rem 0; } .soft { color: var(--soft); }
  a { color: var(--accent); }
  button, input { font: inherit; color: inherit; }
  :focus-visible { outline: .125rem solid #08182a; outline-offset: .125rem; }
  .primary, .plain { min-height: 2.75rem; padding: .5rem 1.25rem; border: 0; border-radius: .375rem; cursor: pointer; }
  .primary { background: var(--accent); color: #fff; } .primary:hover { background: #0f4f9c; }
  .plain { background: none; box-shadow: inset 0 0 0 .0625rem rgba(10, 46, 92, .38); } .plain:hover { background: var(--tint); }
`;

const logo = raw(
  '<svg viewBox="0 0 32 32" aria-hidden="true"><path fill="#0c2f5a" d="M27.53 13.30A12.75 12.75 0 1 1 18.70 4.47A6.25 6.25 0 0 0 16.70 9.65A7.25 7.25 0 1 0 22.35 15.30A6.25 6.25 0 0 0 27.53 13.30Z"/><circle fill="#1976d2" cx="22.92" cy="9.08" r="4.25"/></svg>',
);

/** A page of one of the services around the application. */
export function sheet(title: string, content: Markup, extra: { style?: string; script?: string } = {}): Markup {
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <link rel="icon" type="image/svg+xml" href="/assets/icons/orvanta.svg" />
        <style>
          ${raw(style + (extra.style ?? ''))}
        </style>
      </head>
      <body>
        <main class="sheet">
          <div class="brand">${logo} Orvanta</div>
          ${content}
        </main>
        ${
          extra.script
            ? html`<script>
                ${raw(extra.script)};
              </script>`
            : ''
        }
      </body>
    </html>`;
}
