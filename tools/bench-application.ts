import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser, BrowserContextOptions, Page } from '@playwright/test';
import { startServer } from '../backend/server.ts';
import { build } from './build.ts';

/** Opens the application on a backend of its own. */
export async function benchApplication(
  browser: Browser,
  measure: (page: Page) => Promise<void>,
  options?: BrowserContextOptions,
): Promise<void> {
  const built = await build();
  if (built.code !== 0) throw new Error(built.output);
  const data = mkdtempSync(join(tmpdir(), 'orvanta-'));
  const baseURL = await startServer({ port: 0, host: '127.0.0.1', data });
  const viewport = { width: 1440, height: 900 };
  const context = await browser.newContext({ baseURL, viewport, serviceWorkers: 'block', ...options });
  await measure(await context.newPage());
  await context.close();
  rmSync(data, { recursive: true, force: true });
}
