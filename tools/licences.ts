import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './run.ts';

interface Licence {
  name: string;
  kind: string;
  text: string;
}

/** The list that the build writes: blocks parted by a line of hyphens, each with "Package:", "License:" and a text. */
export function readLicences(list: string): Licence[] {
  return list
    .split(/^-{20,}$/m)
    .map((block) => /Package: (?<name>.+)\nLicense: "?(?<kind>[^"\n]*)"?\n(?<text>[\s\S]*)/.exec(block)?.groups)
    .filter((groups) => groups !== undefined)
    .map(({ name = '', kind = '', text = '' }) => ({ name, kind, text: text.trim() }))
    .sort((a, b) => a.name.localeCompare(b.name));
}

const escape = (text: string): string => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

interface PageOptions {
  /** The phone app shows the page in its only window, and iPhones have no key that leads back. */
  hasWayBack?: boolean;
}

export function licencePage(licences: readonly Licence[], { hasWayBack = false }: PageOptions = {}): string {
  const entries = licences.map(
    ({ name, kind, text }) =>
      `<details><summary>${escape(name)} <small>${escape(kind)}</small></summary><pre>${escape(text)}</pre></details>`,
  );
  return `<!doctype html>
<html lang="en">
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1"><title>Open source notices</title>
<style>
body { font: 1rem/1.5 system-ui, sans-serif; color: #10253c; max-width: 50rem; margin: 0 auto; padding: 1rem; }
summary { padding: .5rem 0; cursor: pointer; border-bottom: 1px solid #e2e7ed; }
small { color: #3d5268; }
pre { white-space: pre-wrap; font-size: .8125rem; }
</style></head>
<body>${hasWayBack ? '<p><a href="../../">Back to Orvanta</a></p>' : ''}<h1>Open source notices</h1>
<p>Orvanta contains the following packages. We thank the people who make them.</p>
${entries.join('\n')}
</body></html>
`;
}

/** Writes the page into the built application, beside the list from which it is made. */
export function writeLicencePage(site: string, options?: PageOptions): void {
  const extra = [
    { name: 'Hanken Grotesk', kind: 'OFL-1.1', file: 'node_modules/@fontsource/hanken-grotesk/LICENSE' },
    { name: 'Tabler Icons', kind: 'MIT', file: 'node_modules/@tabler/icons-webfont/LICENSE' },
  ].map(({ name, kind, file }) => ({
    name,
    kind,
    text: existsSync(join(root, file)) ? readFileSync(join(root, file), 'utf8').trim() : '',
  }));
  const list = readLicences(readFileSync(join(site, '3rdpartylicenses.txt'), 'utf8'));
  const folder = join(site, 'assets/ReadMeOSS');
  mkdirSync(folder, { recursive: true });
  writeFileSync(join(folder, 'ReadMeOSS.html'), licencePage([...list, ...extra], options));
}
