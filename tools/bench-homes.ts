// Opens the home of each role on a phone's processor and line, first with an empty cache, then once more from the
// service worker's, and prints what that costs until the first row shows.
import type { Browser, CDPSession, Page } from '@playwright/test';
import { signInByHand } from '../journeys/fixtures.ts';
import { aims, emptyCache, type Home, homes, openHome, type Opening } from '../journeys/homes.ts';
import { benchApplication } from './bench-application.ts';

/** 1.6 Mbit/s, and an answer after 150 ms. */
const line = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 100_000 };
const rounds = 3;

async function slowDown(session: CDPSession): Promise<void> {
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await session.send('Network.emulateNetworkConditions', line);
}

/** The worker fetches for the pages, over a line of its own. */
async function slowDownWorker(browser: Browser): Promise<void> {
  const session = await browser.newBrowserCDPSession();
  const { targetInfos } = await session.send('Target.getTargets');
  for (const { targetId, type } of targetInfos) {
    if (type !== 'service_worker') continue;
    const { sessionId } = await session.send('Target.attachToTarget', { targetId, flatten: false });
    const message = JSON.stringify({ id: 1, method: 'Network.emulateNetworkConditions', params: line });
    await session.send('Target.sendMessageToTarget', { sessionId, message });
  }
}

/** The best of several: whatever else the machine does only adds to a time. */
async function best(open: () => Promise<Opening>): Promise<Opening> {
  const openings: Opening[] = [];
  for (let round = 0; round < rounds; round += 1) openings.push(await open());
  return openings.toSorted((a, b) => a.milliseconds - b.milliseconds)[0]!;
}

const seconds = (milliseconds: number): string => `${(milliseconds / 1000).toFixed(1)} s`;

async function first(page: Page, home: Home): Promise<void> {
  await signInByHand(page, home.person);
  await page.close();
  const prepare = async (session: CDPSession): Promise<void> => {
    await emptyCache(session);
    await slowDown(session);
  };
  const { addresses, kilobytes, milliseconds } = await best(() => openHome(page.context(), home, prepare));
  console.log(
    `${home.name}, first row: ${addresses.length} requests (aim ${aims.requests}), ${kilobytes} KiB (aim ${aims.kilobytes}), ` +
      `${seconds(milliseconds)} (aim ${seconds(aims.milliseconds)})`,
  );
}

async function second(page: Page, home: Home): Promise<void> {
  await signInByHand(page, home.person);
  const list = await page.request.get('/ngsw.json');
  const { assetGroups } = (await list.json()) as { assetGroups: { name: string; urls: string[] }[] };
  const program = assetGroups.find(({ name }) => name === 'app')!.urls;
  // A page that opens before the worker has everything is loaded over the line.
  await page.evaluate(async (urls) => {
    await navigator.serviceWorker.ready;
    while ((await Promise.all(urls.map((url) => caches.match(url)))).includes(undefined)) {
      await new Promise((done) => setTimeout(done, 200));
    }
  }, program);
  await page.close();
  await slowDownWorker(page.context().browser()!);
  const { milliseconds } = await best(() => openHome(page.context(), home, slowDown));
  console.log(`${home.name}, second visit: ${seconds(milliseconds)} (aim ${seconds(aims.secondVisit)})`);
}

export async function benchHomes(browser: Browser): Promise<void> {
  for (const home of homes) {
    await benchApplication(browser, (page) => first(page, home));
    await benchApplication(browser, (page) => second(page, home), { serviceWorkers: 'allow' });
  }
}
