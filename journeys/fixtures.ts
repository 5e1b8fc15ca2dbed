import { type ChildProcess, fork } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { join } from 'node:path';
import { AxeBuilder } from '@axe-core/playwright';
import {
  type BrowserContext,
  type BrowserContextOptions,
  type ElementHandle,
  expect,
  type Locator,
  type Page,
  test as base,
} from '@playwright/test';
import { clientId, identityPath } from '../backend/access.ts';
import { addressOf } from '../backend/seeds/people.ts';
import type { Order } from './backend.ts';
import type { Stage } from './settled.ts';

export { expect };

/**
 * When every journey begins, in the browser as in the backend: a Wednesday in the middle of a month, far from any change of
 * the clocks. JOURNEYS_BEGIN names another time, to try it.
 */
export const start = new Date(process.env['JOURNEYS_BEGIN'] || '2027-01-13T12:00:00Z');

/** The moment so many days after the start. */
export function inDays(days: number): Date {
  const date = new Date(start);
  date.setUTCDate(date.getUTCDate() + days);
  return date;
}

/** How far the clocks are ahead of the machine's. */
let ahead = 0;

/** What the clocks show at present. */
export function now(): number {
  return Date.now() + ahead;
}

/** For `toHaveURL` and `waitForURL`: where a list has details beside it, the address names one of its records, too. */
export const at =
  (page: string) =>
  ({ pathname }: URL): boolean =>
    pathname.endsWith(page);

/** What a browser keeps of the sign-in of a person. */
async function storedSignIn(name: string, origin: string): Promise<{ name: string; value: string }[]> {
  const proof = 'journey';
  const target = { client_id: clientId, redirect_uri: `${origin}/callback` };
  const query = new URLSearchParams({
    ...target,
    response_type: 'code',
    code_challenge: createHash('sha256').update(proof).digest('base64url'),
    code_challenge_method: 'S256',
  });
  const post = (path: string, form: Record<string, string>) =>
    fetch(`${origin}${identityPath}/${path}`, { method: 'POST', body: new URLSearchParams(form), redirect: 'manual' });
  const person = addressOf(name);
  const back = new URL((await post(`login?${query}`, { user: person })).headers.get('location')!);
  const grant = { grant_type: 'authorization_code', code: back.searchParams.get('code')!, code_verifier: proof };
  const { id_token: token } = (await (await post('oauth/token', { ...target, ...grant })).json()) as {
    id_token: string;
  };
  const values = { 'auth0.is.authenticated': 'true', loggedInEmailId: person, token };
  return Object.entries(values).map(([key, value]) => ({ name: `orvanta/${key}`, value: JSON.stringify(value) }));
}

/**
 * Lets a seeded person be signed in already, and opens an address, or the home of the person's role. Whoever owes more than
 * a name, such as a one-time password, signs in by hand.
 */
export async function signIn(page: Page, name: string, address = '/'): Promise<Page> {
  const localStorage = await storedSignIn(name, origin);
  await page.context().setStorageState({ cookies: [], origins: [{ origin, localStorage }] });
  await page.goto(address);
  await page.waitForURL(address === '/' ? '/user/**' : at(new URL(address, origin).pathname));
  return page;
}

/** Signs in a seeded person by name, as a person does, and waits for the home of the person's role. */
export async function signInByHand(page: Page, name: string): Promise<void> {
  await page.goto('/');
  await page.getByRole('button', { name: 'Login' }).click();
  await pick(page, name);
  const stronger = page.getByRole('button', { name: 'Yes, it is me' });
  const password = page.locator('#sendOTP');
  const frame = page.locator('app-header');
  // The program of the first page is loaded meanwhile, which takes its time on a busy machine.
  await expect(stronger.or(password).or(frame)).toBeVisible({ timeout: 60_000 });
  if (await stronger.isVisible()) {
    await stronger.click();
    await expect(password.or(frame)).toBeVisible();
  }
  if (await password.isVisible()) {
    await password.click();
    await enterPassword(page, name);
  }
  await page.waitForURL('/user/**');
}

/** What was sent to an address, the newest first. */
export async function messagesTo(
  page: Page,
  address: string,
): Promise<{ channel: string; subject: string; text: string }[]> {
  return (await page.request.get(`/outside/mailbox/messages?to=${address}`)).json();
}

/** Reads the one-time password that was sent to a person last, and enters it. */
export async function enterPassword(page: Page, name: string): Promise<void> {
  await expect(page.getByText(/^OTP (sent|has been resent|is either invalid)/)).toBeVisible();
  const [mail] = await messagesTo(page, addressOf(name));
  await page.getByRole('textbox', { name: 'Enter the One Time Password' }).fill(mail!.text.slice(0, 6));
  await page.getByRole('button', { name: 'Submit' }).click();
}

/** Signs out by the menu of the wide header. */
export async function signOut(page: Page): Promise<void> {
  await page.locator('#target-1a').click();
  await page.locator('#signout').click();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
}

/**
 * What axe objects to on the whole page. Each status has to say something by then: whoever reads on would hear "status", and
 * no more. The application keeps its scale on phones, as other apps do.
 */
export async function accessibilityFaults(page: Page): Promise<string[]> {
  await expect(page.getByRole('status').filter({ hasNotText: /\S/ })).toHaveCount(0);
  // Whatever is still fading in has too little contrast.
  await page.waitForFunction(() => !document.getAnimations().some((each) => each instanceof CSSTransition));
  // The other mode opens a second page, and takes three times as long. Frames of other sites, which it adds, are not ours.
  const axe = new AxeBuilder({ page }).setLegacyMode().options({ resultTypes: ['violations'] });
  const { violations } = await axe.analyze();
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n  ')}`);
}

/** A picture of an element with the marks that reach beyond it. */
export async function pictureOf(page: Page, element: Locator | ElementHandle): Promise<Buffer> {
  await element.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await element.boundingBox())!;
  const left = Math.max(x - 10, 0);
  return page.screenshot({ clip: { x: left, y, width: x + width + 10 - left, height }, animations: 'disabled' });
}

/** Picks a person on the page of the identity provider and waits until the application is back. */
export async function pick(page: Page, name: string): Promise<void> {
  await page.waitForURL(`${identityPath}/**`);
  await page.getByRole('searchbox').fill(name);
  await page.getByRole('button', { name }).first().click();
  await page.waitForURL(({ pathname }) => !pathname.startsWith('/outside/') && pathname !== '/callback');
}

/** From now on, or from the next call of a method, the backend takes the token that the browser has for an expired one. */
export async function expire(page: Page, method?: string): Promise<void> {
  let hasExpired = !method;
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('orvanta/token') ?? 'null') as string);
  await page.context().route(/\/api\//, (route) => {
    const request = route.request();
    hasExpired ||= request.method() === method;
    return hasExpired && request.headers()['authorization'] === `Bearer ${token}`
      ? route.fulfill({ status: 401, json: { errorMessage: 'Your sign-in has ended. Please sign in again' } })
      : route.fallback();
  });
}

/** Holds back the answers of an address until the journey lets them go. */
export async function hold(page: Page, address: string): Promise<() => void> {
  const released = Promise.withResolvers<void>();
  await page.route(address, async (route) => {
    await released.promise;
    await route.continue();
  });
  return released.resolve;
}

/** Lets the next call of a method reach the backend, whose answer then gets lost on the way. */
export async function loseAnswer(page: Page, address: string, method: string): Promise<void> {
  let isLost = false;
  await page.route(address, async (route) => {
    if (isLost || route.request().method() !== method) return route.fallback();
    isLost = true;
    await route.fetch();
    await route.abort();
  });
}

let backend: ChildProcess | undefined;
/** Where the application is. */
let origin = '';

async function tell(order: Order): Promise<void> {
  backend!.send(order);
  [origin] = (await once(backend!, 'message')) as [string];
}

/** Lets so many milliseconds pass, in the backend and on these pages. */
export async function pass(time: number, ...pages: Page[]): Promise<void> {
  ahead += time;
  await tell({ pass: time });
  for (const page of pages) await page.clock.fastForward(time);
}

/** Lets the new organization be some days old. */
export const settle = (stage: Stage): Promise<void> => tell({ settle: stage });

interface Fixtures {
  origin: string;
  /** Opens a browser of somebody else's. */
  open: (options?: BrowserContextOptions) => Promise<Page>;
  /** The same for a person of the seeds, who is signed in already. */
  join: (name: string, address?: string) => Promise<Page>;
}

/** Every journey begins with the data of the first day, so none sees what another one has done. */
export const test = base.extend<Fixtures, { backend: void }>({
  backend: [
    async ({}, use) => {
      backend = fork(join(import.meta.dirname, 'backend.ts'), { execArgv: ['--disable-warning=ExperimentalWarning'] });
      await use();
      backend.disconnect();
    },
    { scope: 'worker', auto: true },
  ],
  origin: async ({}, use) => {
    ahead = start.getTime() - Date.now();
    await tell({ begin: start.getTime() });
    await use(origin);
  },
  baseURL: async ({ origin }, use) => use(origin),
  context: async ({ context }, use) => {
    await context.clock.install({ time: now() });
    await use(context);
    // Calls may still be open that the journey answers itself.
    await context.unrouteAll({ behavior: 'ignoreErrors' });
    for (const page of context.pages()) await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
  open: async ({ browser, origin: _ }, use) => {
    const contexts: BrowserContext[] = [];
    await use(async (options) => {
      const context = await browser.newContext(options);
      contexts.push(context);
      await context.clock.install({ time: now() });
      return context.newPage();
    });
    await Promise.all(contexts.map((context) => context.close()));
  },
  join: ({ open }, use) => use(async (name, address) => signIn(await open(), name, address)),
});
