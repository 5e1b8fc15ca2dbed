import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { root } from './run.ts';

const origin = 'http://catalogue.test';

/** Opens the built catalogue of the kit, or one entry of it. It needs no server: the page gets the files as they are. */
export async function openCatalogue(page: Page, entry = ''): Promise<void> {
  await page.route(`${origin}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    return route.fulfill({ path: join(root, 'dist/kit', pathname === '/' ? 'index.html' : pathname) });
  });
  await page.goto(`${origin}/#${entry}`);
  await page.waitForSelector('h1');
  await page.evaluate(() => document.fonts.ready.then(() => undefined));
}
