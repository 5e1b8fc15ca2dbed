import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page, test as base } from '@playwright/test';

export { expect };

const root = join(import.meta.dirname, '..');

function ready(server: ChildProcess): Promise<string> {
  return new Promise((resolve, reject) => {
    let output = '';
    const read = (text: string): void => {
      output += text;
      const address = /http:\/\/localhost:\d+/.exec(output)?.[0];
      if (address) resolve(address);
    };
    server.stdout?.setEncoding('utf8').on('data', read);
    server.stderr?.setEncoding('utf8').on('data', read);
    server.on('exit', () => reject(new Error(`The local backend did not start:\n${output}`)));
  });
}

/** Signs in a seeded person by name, as a person does, and waits for the home of the person's role. */
export async function signIn(page: Page, name: string): Promise<void> {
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

/** Reads the one-time password that was sent to a person last, and enters it. */
export async function enterPassword(page: Page, name: string): Promise<void> {
  await expect(page.getByText(/^OTP (sent|has been resent|is either invalid)/)).toBeVisible();
  const to = `${name.toLowerCase().replace(' ', '.')}@example.org`;
  const mails = await page.request.get(`/outside/mailbox/messages?to=${to}`);
  const [{ text }] = (await mails.json()) as [{ text: string }];
  await page.getByRole('textbox', { name: 'Enter the One Time Password' }).fill(text.slice(0, 6));
  await page.getByRole('button', { name: 'Submit' }).click();
}

/** Signs out by the menu of the wide header. */
export async function signOut(page: Page): Promise<void> {
  await page.locator('#target-1a').click();
  await page.locator('#signout').click();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
}

/** What axe objects to on the whole page. The application keeps its scale on phones, as other apps do. */
export async function accessibilityFaults(page: Page): Promise<string[]> {
  // Whatever is still fading in has too little contrast.
  await page.waitForFunction(() => !document.getAnimations().some((each) => each instanceof CSSTransition));
  const { violations } = await new AxeBuilder({ page }).analyze();
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n  ')}`);
}

/** Picks a person on the page of the identity provider and waits until the application is back. */
export async function pick(page: Page, name: string): Promise<void> {
  await page.getByRole('searchbox').fill(name);
  await page.getByRole('button', { name }).first().click();
  await page.waitForURL(({ pathname }) => !pathname.startsWith('/outside/') && pathname !== '/callback');
}

/** From now on the backend takes the token that the browser has for one that has expired. */
export async function expire(page: Page): Promise<void> {
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('orvanta/token') ?? 'null') as string);
  await page
    .context()
    .route(/\/api\//, (route) =>
      route.request().headers()['authorization'] === `Bearer ${token}`
        ? route.fulfill({ status: 401, json: { errorMessage: 'Your sign-in has ended. Please sign in again' } })
        : route.fallback(),
    );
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

/** Every journey has a local backend of its own, so none sees what another one has done. */
export const test = base.extend<{ origin: string; settings: Record<string, string> }>({
  /** Further settings of the local backend. */
  settings: [{}, { option: true }],
  origin: [
    async ({ settings }, use) => {
      const data = mkdtempSync(join(tmpdir(), 'orvanta-'));
      const server = spawn(process.execPath, ['--disable-warning=ExperimentalWarning', join(root, 'backend/main.ts')], {
        env: { ...process.env, DATA: data, PORT: '0', OTP_WAIT: '4', ...settings },
      });
      await use(await ready(server));
      server.removeAllListeners('exit');
      server.kill();
      rmSync(data, { recursive: true, force: true });
    },
    { timeout: 30_000 },
  ],
  baseURL: async ({ origin }, use) => use(origin),
});
