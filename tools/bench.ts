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

const cases: Case[] = [
  {
    name: 'buttons',
    kit: '<vx-button label="Save"></vx-button>',
    plain: '<button type="button">Save</button>',
    count: 1000,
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
await instance.close();
