import early from './table-early';

export type IconSize = 'xs' | 's' | 'm' | 'l';

/** One glyph of a pictogram. Without a colour it takes the icon's. */
export interface Layer {
  readonly glyph: string;
  readonly color?: string;
}

const disks: Readonly<Record<string, { disk: string; symbol: string }>> = {
  error: { disk: 'rgb(var(--functional-red))', symbol: '#fff' },
  success: { disk: 'rgb(var(--functional-green))', symbol: '#fff' },
  warning: { disk: 'rgb(var(--functional-yellow))', symbol: '#000' },
  information: { disk: '#6e7b9f', symbol: '#fff' },
  progress: { disk: '#52c1ff', symbol: '#000' },
};

/** The symbols on a status disk that stands alone, at xs, s, m and l. */
const symbols: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  error: { xs: 'E031', s: 'E958', m: 'E951', l: 'E958' },
  success: { xs: 'E033', s: 'E95A', m: 'E953', l: 'E95A' },
  warning: { xs: 'E034', s: 'E95B', m: 'E954', l: 'E95B' },
  information: { xs: 'E032', s: 'E959', m: 'E952', l: 'E959' },
};

/** The symbols on the small disk at the lower right of an object. */
const marks: Readonly<Record<string, string>> = {
  error: 'E997',
  success: 'E998',
  warning: 'E999',
  information: 'E99A',
  progress: 'E99B',
};

const rows = new Map<string, string>();
let complete = false;

function read(table: string): void {
  for (const line of table.trim().split('\n')) {
    const [row = '', names = ''] = line.split('|');
    for (const name of names.split(' ')) rows.set(name, row);
  }
}
read(early);

/** Whether the table in memory can answer for this name. */
export function isKnown(name: string): boolean {
  return complete || rows.has(name);
}

/** Screens use some sixty of the names; the table of all others comes with the first icon that needs it. */
export async function loadAllNames(): Promise<void> {
  const { default: late } = await import('./table-late');
  if (!complete) read(late);
  complete = true;
}

function glyph(code: string): string {
  return String.fromCharCode(parseInt(code, 16));
}

/** The code points for a size: its own ones if the row has any, else those without a size. */
function codes(row: string, size: string): string[] {
  const parts = row.split(' ');
  const own = parts.find((part) => part.startsWith(`${size}:`))?.slice(size.length + 1);
  return (own ?? parts.find((part) => !part.includes(':')))?.split('+') ?? [];
}

const drawn = new Map<string, readonly Layer[]>();

/** The glyphs that make up a pictogram, drawn on top of each other; none for an unknown name. */
export function pictogram(name: string, size: string, coloured: boolean): readonly Layer[] {
  const row = rows.get(name);
  if (!row) return [];
  const key = `${size} ${coloured} ${row}`;
  let layers = drawn.get(key);
  if (!layers) drawn.set(key, (layers = compose(row, size, coloured)));
  return layers;
}

function compose(row: string, size: string, coloured: boolean): readonly Layer[] {
  const [, kind, mark = ''] = /^([=+])(\w+) /.exec(row) ?? [];
  const status = disks[mark];
  const [code, second] = codes(kind ? row.slice(mark.length + 2) : row, size);
  if (!code) return [];
  if (!kind || !status) {
    const layers: Layer[] = [{ glyph: glyph(code) }];
    if (second) layers.push({ glyph: glyph(second), color: 'rgba(var(--ui-1), var(--opacity-4))' });
    return layers;
  }
  const disk = coloured ? undefined : status.disk;
  const symbol = coloured ? 'rgb(var(--ui-7))' : status.symbol;
  if (kind === '=') {
    return [
      { glyph: glyph(code), color: disk },
      { glyph: glyph(symbols[mark]?.[size] ?? ''), color: symbol },
    ];
  }
  return [
    { glyph: glyph(code) },
    { glyph: glyph('E996'), color: disk },
    { glyph: glyph(marks[mark] ?? ''), color: symbol },
  ];
}
