import { defineConfig } from '@playwright/test';
import { places } from '../tools/places.ts';

// Days have the same names in the journeys as in the browser.
process.env['TZ'] = 'UTC';

/** They have no use for a backend, so Playwright gives them workers of their own. */
const apart = '{deployment,kit}.spec.ts';

export default defineConfig({
  testDir: '.',
  outputDir: '../test-results/journeys',
  fullyParallel: true,
  forbidOnly: Boolean(process.env['CI']),
  workers: places,
  timeout: 180_000,
  // Pages read anew every 30 seconds. On a busy machine one read may be lost as a journey moves the clock, and the next one counts.
  expect: { timeout: 45_000 },
  // Those that fall run once more at the end, one by one, until one falls twice.
  retries: 1,
  retryStrategy: 'isolated',
  maxFailures: 1,
  // Those of the first project begin first. They take long, and all others would wait for them in the end.
  projects: [
    { name: 'apart', testMatch: apart },
    { name: 'application', testIgnore: apart },
  ],
  reporter: [['dot'], ['../tools/journeys-report.ts']],
  use: {
    viewport: { width: 1440, height: 900 },
    timezoneId: 'UTC',
    // Drawing takes more time than all that the journeys do.
    launchOptions: { executablePath: process.env['CHROME_BIN'], args: ['--disable-gpu'] },
    // A service worker would answer calls that a journey makes fail.
    serviceWorkers: 'block',
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    trace: 'off',
  },
});
