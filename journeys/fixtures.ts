import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Page, test as base } from '@playwright/test';

export { expect } from '@playwright/test';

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
  await page.waitForURL('/user/**');
}

/** Picks a person on the page of the identity provider and waits until the application is back. */
export async function pick(page: Page, name: string): Promise<void> {
  await page.getByRole('searchbox').fill(name);
  await page.getByRole('button', { name }).first().click();
  await page.waitForURL(({ pathname }) => !pathname.startsWith('/outside/') && pathname !== '/callback');
}

/** Every worker has a local backend of its own, so journeys side by side do not see one another's data. */
export const test = base.extend<object, { origin: string }>({
  origin: [
    async ({}, use) => {
      const data = mkdtempSync(join(tmpdir(), 'orvanta-'));
      const server = spawn(process.execPath, ['--disable-warning=ExperimentalWarning', join(root, 'backend/main.ts')], {
        env: { ...process.env, DATA: data, PORT: '0' },
      });
      await use(await ready(server));
      server.removeAllListeners('exit');
      server.kill();
      rmSync(data, { recursive: true, force: true });
    },
    { scope: 'worker', timeout: 30_000 },
  ],
  baseURL: async ({ origin }, use) => use(origin),
});
