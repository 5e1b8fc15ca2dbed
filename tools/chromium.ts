import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

// The first one has no window of its own to draw, and takes half the time.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'chrome',
];

function find(): string | undefined {
  for (const folder of (process.env['PATH'] ?? '').split(delimiter)) {
    for (const name of names) {
      const file = join(folder, name);
      try {
        accessSync(file, constants.X_OK);
        return file;
      } catch {
        // not there
      }
    }
  }
  return undefined;
}

/** The browser that the tests use; installs Debian's when run as root, also where only the slower one of both is there. */
export function chromium(): string {
  const given = process.env['CHROME_BIN'];
  if (given) return given;
  let found = find();
  if ((!found || found === '/usr/bin/chromium') && process.platform === 'linux' && process.getuid?.() === 0) {
    console.log('Installing Chromium …');
    const options = { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } } as const;
    spawnSync('apt-get', ['update'], options);
    spawnSync('apt-get', ['install', '--yes', '--no-install-recommends', 'chromium-headless-shell'], options);
    found = find();
  }
  if (found) return found;
  console.error('The tests need Chromium: install it, or name it in CHROME_BIN.');
  process.exit(1);
}
