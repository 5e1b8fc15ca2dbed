import type { BrowserContext, CDPSession } from '@playwright/test';

export interface Home {
  name: string;
  person: string;
  address: string;
  width: number;
  row: string;
}

/** What the roles see first, and the first row of it. */
export const homes: readonly Home[] = [
  {
    name: "Specialist's dashboard",
    person: 'Hana Berg',
    address: '/user/healthspecialist/dashboard',
    width: 390,
    row: 'app-service-request-card-list vx-card',
  },
  {
    name: "Requester's orders",
    person: 'Rita Song',
    address: '/user/requester/orders',
    width: 390,
    row: 'my-orders-list-view vx-table-row[id]',
  },
  {
    name: "Administrator's list",
    person: 'Ada Quinn',
    address: '/user/administrator/serviceRequest/list',
    width: 1440,
    row: 'service-request-list-view vx-table-row[id]',
  },
];

/** What each of them may cost until its first row shows, with an empty cache. */
export const aims = { requests: 25, kilobytes: 450, milliseconds: 4500, secondVisit: 2000 };

export interface Opening {
  kilobytes: number;
  milliseconds: number;
  /** Every address that was asked for, in order. */
  addresses: string[];
}

/** For somebody who has never been here. */
export async function emptyCache(session: CDPSession): Promise<void> {
  await session.send('Network.clearBrowserCache');
}

/** Opens a home in a new tab, as somebody does who has signed in before, and counts what comes up to the first row. */
export async function openHome(
  context: BrowserContext,
  { address, width, row }: Home,
  prepare: (session: CDPSession) => Promise<void>,
): Promise<Opening> {
  const page = await context.newPage();
  await page.setViewportSize({ width, height: 844 });
  const session = await context.newCDPSession(page);
  await session.send('Network.enable');
  await prepare(session);
  const asked: { address: string; at: number }[] = [];
  let bytes = 0;
  session.on('Network.requestWillBeSent', ({ request, wallTime }) => {
    if (!request.url.startsWith('data:')) asked.push({ address: request.url, at: wallTime * 1000 });
  });
  session.on('Network.dataReceived', ({ encodedDataLength }) => (bytes += encodedDataLength));
  // Told by the page itself: until a test hears of the row, the page has asked for what follows it.
  const shown = Promise.withResolvers<number>();
  await page.exposeFunction('tellFirstRow', shown.resolve);
  await page.addInitScript((row) => {
    const look = (): void => {
      if (!document.querySelector(row)?.checkVisibility()) requestAnimationFrame(look);
      else (window as unknown as { tellFirstRow: (at: number) => void }).tellFirstRow(Date.now());
    };
    look();
  }, row);
  const start = Date.now();
  await page.goto(address, { waitUntil: 'commit' });
  const end = await shown.promise;
  const addresses = asked.filter(({ at }) => at <= end).map(({ address }) => address);
  const result = { addresses, kilobytes: Math.round(bytes / 1024), milliseconds: end - start };
  await page.close();
  return result;
}
