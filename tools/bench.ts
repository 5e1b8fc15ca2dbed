// Draws many elements of the kit and as many plain ones in the same browser, and prints the medians side by side.
// Then runs the measurements of whole screens, which stand beside them as "bench-*.ts" and print their own lines.
import { chromium as browser } from '@playwright/test';
import { benchApplication } from './bench-application.ts';
import { benchCalendar } from './bench-calendar.ts';
import { benchHomes } from './bench-homes.ts';
import { benchLists } from './bench-lists.ts';
import { median } from './bench-measures.ts';
import { benchReports } from './bench-reports.ts';
import { benchUsers } from './bench-users.ts';
import { build } from './build.ts';
import { openCatalogue } from './catalogue.ts';
import { chromium } from './chromium.ts';
import { run } from './run.ts';

interface Case {
  name: string;
  kit: string;
  plain: string;
  /** The first element is clicked as soon as it stands, and what that opens is part of the time. */
  isOpened?: boolean;
}

const options = Array.from({ length: 500 }, (_, index) => `Procedure ${index + 1}`);

/** A table of 1000 rows with 8 cells, which scrolls. */
function tableOf(table: string, row: string, cell: string): string {
  const end = cell.split(' ')[0];
  const rows = `<${row}>${`<${cell}>Some text</${end}>`.repeat(8)}</${row}>`.repeat(1000);
  return `<div style="height: 40rem; overflow: auto"><${table}>${rows}</${table}></div>`;
}

const cases: Case[] = [
  {
    name: '1000 buttons',
    kit: '<vx-button label="Save"></vx-button>'.repeat(1000),
    plain: '<button type="button">Save</button>'.repeat(1000),
  },
  {
    name: '1000 text fields',
    kit: '<vx-input-text label="City" value="Oakland"></vx-input-text>'.repeat(1000),
    plain: '<label>City <input type="text" value="Oakland" /></label>'.repeat(1000),
  },
  {
    name: 'dropdown with 500 options',
    kit: `<vx-dropdown label="Procedure">${options.map((label) => `<vx-menu-item label="${label}"></vx-menu-item>`).join('')}</vx-dropdown>`,
    plain: `<ul>${options.map((label) => `<li tabindex="0">${label}</li>`).join('')}</ul>`,
    isOpened: true,
  },
  {
    name: 'table of 1000 rows with 8 cells',
    kit: tableOf('vx-table', 'vx-table-row', 'vx-table-cell columns="3"'),
    plain: tableOf('table', 'tr', 'td'),
  },
];

const built = await build('kit');
if (built.code !== 0) {
  console.error(built.output);
  process.exit(1);
}

const instance = await browser.launch({ executablePath: chromium() });
const page = await instance.newPage({ viewport: { width: 1440, height: 900 } });
await openCatalogue(page, 'none');

/** Milliseconds from the markup to the finished layout, updates of the elements included. */
function draw(markup: string, isOpened = false): Promise<number> {
  return page.evaluate(
    async ([markup, isOpened]) => {
      // Elements update in microtasks, and those inside them in further ones.
      const update = async (): Promise<void> => {
        for (let turn = 0; turn < 100; turn += 1) await null;
      };
      const place = document.createElement('div');
      document.body.append(place);
      const start = performance.now();
      place.innerHTML = markup;
      await update();
      place.getBoundingClientRect();
      let time = performance.now() - start;
      if (isOpened) {
        // A panel opens with the next frame. What happens between these two callbacks counts, the wait for them does not.
        const before = new Promise<number>((done) => requestAnimationFrame(() => done(performance.now())));
        const click = performance.now();
        (place.firstElementChild as HTMLElement).click();
        await update();
        time += performance.now() - click;
        const after = new Promise<number>((done) =>
          requestAnimationFrame(() => {
            place.getBoundingClientRect();
            done(performance.now());
          }),
        );
        time += (await after) - (await before);
      }
      place.remove();
      await new Promise(requestAnimationFrame);
      return time;
    },
    [markup, isOpened] as const,
  );
}

for (const { name, kit, plain, isOpened } of cases) {
  const times = { kit: [] as number[], plain: [] as number[] };
  for (let round = 0; round < 25; round += 1) {
    times.kit.push(await draw(kit, isOpened));
    times.plain.push(await draw(plain));
  }
  const [ours, theirs] = [median(times.kit.slice(5)), median(times.plain.slice(5))];
  const share = (ours / theirs).toFixed(1);
  console.log(`${name}: ${ours.toFixed(1)} ms, plain HTML ${theirs.toFixed(1)} ms, ${share} times`);
}
await benchHomes(instance);
await benchApplication(instance, benchLists);
await benchApplication(instance, benchCalendar);
await benchApplication(instance, benchReports);
await benchApplication(instance, benchUsers);
await instance.close();

const screens = await run(
  'node_modules/@angular/cli/bin/ng.js',
  [
    'test',
    'orvanta',
    '--no-watch',
    '--no-progress',
    '--build-target=orvanta:build:production',
    '--ts-config=tsconfig.spec.json',
    '--include=**/*.bench.ts',
  ],
  { env: { CHROME_BIN: chromium(), NG_CLI_ANALYTICS: 'false', NO_COLOR: '1', FORCE_COLOR: undefined } },
);
console.log(screens.code === 0 ? screens.output.match(/^.*\d ms$/gm)?.join('\n') : screens.output);
process.exit(screens.code);
