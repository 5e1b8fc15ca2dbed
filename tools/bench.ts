// Draws many elements of the kit and as many plain ones in the same browser, and prints the medians side by side.
import { chromium as browser } from '@playwright/test';
import { build } from './build.ts';
import { openCatalogue } from './catalogue.ts';
import { chromium } from './chromium.ts';

interface Case {
  name: string;
  kit: string;
  plain: string;
  count: number;
}

const columns = [0, 1, 2, 3, 4, 5, 6, 7];
const rows = Array.from({ length: 1000 }, (_, row) => row);

function tableOf(body: string, head: string, cell: (text: string) => string, row: (cells: string) => string): string {
  const lines = rows.map((at) => row(columns.map((column) => cell(`Row ${at}, ${column}`)).join('')));
  return `<div style="height: 40rem; overflow: auto"><${body}>${head}${lines.join('')}</${body}></div>`;
}

const kitTable = tableOf(
  'vx-table',
  `<vx-table-row slot="header">${'<vx-table-head columns="3" unsortable>Head</vx-table-head>'.repeat(8)}</vx-table-row>`,
  (text) => `<vx-table-cell columns="3">${text}</vx-table-cell>`,
  (cells) => `<vx-table-row>${cells}</vx-table-row>`,
);
const plainTable = tableOf(
  'table',
  `<tr>${'<th>Head</th>'.repeat(8)}</tr>`,
  (text) => `<td>${text}</td>`,
  (cells) => `<tr>${cells}</tr>`,
);

const cases: Case[] = [
  {
    name: 'buttons',
    kit: '<vx-button label="Save"></vx-button>',
    plain: '<button type="button">Save</button>',
    count: 1000,
  },
  { name: 'table of 1000 rows with 8 cells', kit: kitTable, plain: plainTable, count: 1 },
];

const built = await build('kit');
if (built.code !== 0) {
  console.error(built.output);
  process.exit(1);
}

const instance = await browser.launch({ executablePath: chromium() });
const page = await instance.newPage({ viewport: { width: 1440, height: 900 } });
await openCatalogue(page, 'none');

function median(times: readonly number[]): number {
  return times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? NaN;
}

/** Milliseconds from the markup to the finished layout, updates of the elements included. */
function draw(markup: string): Promise<number> {
  return page.evaluate(async (markup) => {
    const place = document.createElement('div');
    document.body.append(place);
    const start = performance.now();
    place.innerHTML = markup;
    // Elements update in microtasks, and those inside them in further ones.
    for (let turn = 0; turn < 100; turn += 1) await null;
    place.getBoundingClientRect();
    const time = performance.now() - start;
    place.remove();
    await new Promise(requestAnimationFrame);
    return time;
  }, markup);
}

for (const { name, kit, plain, count } of cases) {
  const times = { kit: [] as number[], plain: [] as number[] };
  for (let round = 0; round < 25; round += 1) {
    times.kit.push(await draw(kit.repeat(count)));
    times.plain.push(await draw(plain.repeat(count)));
  }
  const [ours, theirs] = [median(times.kit.slice(5)), median(times.plain.slice(5))];
  console.log(
    `${count} ${name}: ${ours.toFixed(1)} ms, plain HTML ${theirs.toFixed(1)} ms, ${(ours / theirs).toFixed(1)} times`,
  );
}

/** Scrolls a table of 1000 rows to its end and selects the last row; gives the longest frame and the selection. */
function useTable(markup: string, scroller: string, row: string): Promise<{ longest: number; selection: number }> {
  return page.evaluate(
    async ([markup, scroller, row]) => {
      const place = document.createElement('div');
      document.body.append(place);
      place.innerHTML = markup!;
      const frame = (): Promise<number> => new Promise(requestAnimationFrame);
      for (let turn = 0; turn < 10; turn += 1) await frame();
      const find = (selector: string): HTMLElement => {
        const [outer = '', inner] = selector.split(' >>> ');
        const element = [...place.querySelectorAll<HTMLElement>(outer)].at(-1)!;
        return inner ? element.shadowRoot!.querySelector<HTMLElement>(inner)! : element;
      };
      const body = find(scroller!);
      let longest = 0;
      let last = await frame();
      for (let turn = 0; turn < 60; turn += 1) {
        body.scrollTop += body.scrollHeight / 60;
        const now = await frame();
        longest = Math.max(longest, now - last);
        last = now;
      }
      const start = performance.now();
      find(row!).click();
      for (let turn = 0; turn < 10; turn += 1) await null;
      body.getBoundingClientRect();
      const selection = performance.now() - start;
      place.remove();
      return { longest, selection };
    },
    [markup, scroller, row],
  );
}

for (const [name, markup, scroller, row] of [
  ['kit', kitTable, 'vx-table >>> .table-wrapper', 'vx-table-row >>> #wrapper'],
  ['plain HTML', plainTable, 'div', 'tr'],
] as const) {
  const { longest, selection } = await useTable(markup, scroller, row);
  console.log(`scrolled to its end, ${name}: longest frame ${longest.toFixed(0)} ms, click ${selection.toFixed(1)} ms`);
}
await instance.close();
