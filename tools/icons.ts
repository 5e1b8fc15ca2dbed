// Builds from icons.tsv the icon font of the kit and the tables by which vx-icon finds its glyphs.
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { openSync } from 'fontkit';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import ttf2woff from 'ttf2woff';
import { root } from './run.ts';

interface Row {
  name: string;
  glyph: string;
  mark: string;
  codes: string;
  early: boolean;
}

type Point = readonly [x: number, y: number];

const rows = readFileSync(join(root, 'tools/icons.tsv'), 'utf8')
  .trim()
  .split('\n')
  .slice(1)
  .map((line): Row => {
    const [name = '', glyph = '', mark = '', codes = '', early] = line.split('\t');
    return { name, glyph, mark, codes, early: early === 'yes' };
  });

const set = fileURLToPath(import.meta.resolve('@tabler/icons-webfont/dist/'));
const font = openSync(`${set}fonts/tabler-icons-300.ttf`);
const points = new Map(
  [
    ...readFileSync(`${set}tabler-icons-300.css`, 'utf8').matchAll(/\.ti-([\w-]+):before\s*{\s*content:\s*"\\(\w+)"/g),
  ].map(([, name, code]) => [name, parseInt(code ?? '', 16)]),
);

function outline(name: string): string {
  const point = points.get(name);
  if (point === undefined) throw new Error(`The icon set has no glyph "${name}"`);
  const contours = font.glyphForCodePoint(point).path.toSVG().split(/(?=M)/);
  // The smallest dots of the set are rings with a pinhole: drop contours that are under one unit of its grid wide.
  return contours
    .filter((contour) => {
      const xs = (contour.match(/-?[\d.]+/g) ?? []).filter((_, index) => index % 2 === 0).map(Number);
      return Math.max(...xs) - Math.min(...xs) > 40;
    })
    .join('');
}

// Our own drawings, in the grid of the set: 24 by 24, y downwards.
function own(path: string): string {
  return svgpath(path)
    .unarc()
    .matrix([1000 / 24, 0, 0, -1000 / 24, 0, 900])
    .round(1)
    .toString();
}

function disk(x: number, y: number, r: number): string {
  return `M${x - r} ${y}a${r} ${r} 0 0 1 ${2 * r} 0a${r} ${r} 0 0 1 ${-2 * r} 0Z`;
}

function line(width: number, [x, y]: Point, [x2, y2]: Point): string {
  const r = width / 2;
  const length = Math.hypot(x2 - x, y2 - y);
  const dx = ((y2 - y) / length) * r;
  const dy = ((x - x2) / length) * r;
  return `M${x + dx} ${y + dy}L${x2 + dx} ${y2 + dy}A${r} ${r} 0 0 1 ${x2 - dx} ${y2 - dy}L${x - dx} ${y - dy}A${r} ${r} 0 0 1 ${x + dx} ${y + dy}Z`;
}

function symbols(centre: number, size: number, width: number): Record<string, string> {
  const at = (x: number, y: number): Point => [centre + x * size, centre + y * size];
  return {
    error: line(width, at(-1, -1), at(1, 1)) + line(width, at(1, -1), at(-1, 1)),
    success: line(width, at(-1.25, 0.1), at(-0.4, 1)) + line(width, at(-0.4, 1), at(1.35, -0.9)),
    warning: line(width, at(0, -1.5), at(0, 0.2)) + disk(...at(0, 1.4), width * 0.58),
    information: line(width, at(0, -0.2), at(0, 1.5)) + disk(...at(0, -1.4), width * 0.58),
    progress: [-1.3, 0, 1.3].map((x) => disk(...at(x, 0), width * 0.55)).join(''),
  };
}

const glyphs = new Map<number, string>();
function put(path: string, ...codes: readonly string[]): void {
  for (const code of codes) glyphs.set(parseInt(code, 16), path);
}

for (const { glyph, codes } of rows) {
  if (glyph !== 'disk') put(outline(glyph), ...(codes.match(/E\w{3}/g) ?? []));
}
put(outline('lasso'), 'EE78'); // the lighter second layer of "right-atria-contours"
put(own(disk(12, 12, 10)), 'E0EB', 'E94F', 'E957');
put(own(disk(12, 12, 11)), 'E950');
put(own(disk(18, 18, 6)), 'E996');
/** Screens use some sixty icons. They have a small font of their own, which is all that most pages load. */
const early = new Set(
  rows
    .filter((row) => row.early)
    .flatMap(({ codes }) => codes.match(/E\w{3}/g) ?? [])
    .map((code) => parseInt(code, 16)),
);
const drawings: [Record<string, string>, Record<string, string[]>][] = [
  [
    symbols(12, 3.5, 2.4),
    {
      information: ['E952', 'E959'],
      error: ['E951', 'E958'],
      success: ['E953', 'E95A'],
      warning: ['E954', 'E95B'],
    },
  ],
  [symbols(12, 4, 3), { information: ['E032'], error: ['E031'], success: ['E033'], warning: ['E034'] }],
  [
    symbols(18, 2, 1.7),
    { error: ['E997'], success: ['E998'], warning: ['E999'], information: ['E99A'], progress: ['E99B'] },
  ],
];
for (const [drawn, places] of drawings) {
  for (const [name, codes] of Object.entries(places)) {
    put(own(drawn[name] ?? ''), ...codes);
    for (const code of codes) early.add(parseInt(code, 16));
  }
}

function writeFont(file: string, codes: readonly number[]): void {
  const body = codes
    .toSorted((a, b) => a - b)
    .map((code) => `<glyph glyph-name="u${code.toString(16)}" unicode="&#${code};" d="${glyphs.get(code)}"/>`);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="vx-icons" horiz-adv-x="1000">
<font-face font-family="vx-icons" units-per-em="1000" ascent="900" descent="-100"/><missing-glyph/>${body.join('')}</font></defs></svg>`;
  writeFileSync(join(root, 'src/assets/fonts', file), ttf2woff(svg2ttf(svg, { ts: 0 })));
}
writeFont('vx-icons.woff', [...glyphs.keys()]);
writeFont('vx-icons-early.woff', [...early]);

const range = [...early]
  .sort((a, b) => a - b)
  .map((code, i) => `${i % 14 ? ' ' : i ? '\n    ' : ''}U+${code.toString(16).toUpperCase()}`);
writeFileSync(
  join(root, 'src/kit/theme/icon-faces.css'),
  `/* Written by "npm run icons". The last face that has a glyph draws it, and no other is loaded for it. */
@font-face {
  font-family: vx-icons;
  font-weight: 400;
  font-display: block;
  src: url('/assets/fonts/vx-icons.woff') format('woff');
}
@font-face {
  font-family: vx-icons;
  font-weight: 400;
  font-display: block;
  src: url('/assets/fonts/vx-icons-early.woff') format('woff');
  unicode-range:
    ${range.join(',')};
}
`,
);

/** One line for each pictogram: its code points, after "=" or "+" its status, after "|" all names that share it. */
function table(early: boolean): string {
  const shared = new Map<string, string[]>();
  for (const row of rows) {
    if (row.early !== early) continue;
    const mark = row.mark && `${row.glyph === 'disk' ? '=' : '+'}${row.mark} `;
    const key = `${mark}${row.codes}`;
    shared.set(key, [...(shared.get(key) ?? []), row.name]);
  }
  const lines = [...shared].map(([key, names]) => `${key}|${names.join(' ')}`);
  return `// Written by "npm run icons" from tools/icons.tsv.\nexport default \`\n${lines.join('\n')}\n\`;\n`;
}
writeFileSync(join(root, 'src/kit/foundation/icon/table-early.ts'), table(true));
writeFileSync(join(root, 'src/kit/foundation/icon/table-late.ts'), table(false));
console.log(`${glyphs.size} glyphs for ${rows.length} names`);
