import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';

const read = (file: string): string => readFileSync(join(import.meta.dirname, '..', file), 'utf8');

test('the icons of all pages come with the first load', () => {
  const early = new Set([...read('tools/icons.tsv').matchAll(/^(\S+).*\tyes$/gm)].map(([, name]) => name!));
  const templates = globSync('src/!(kit|assets)/**/!(*.spec).{ts,html}', { cwd: join(import.meta.dirname, '..') });
  const used = templates.flatMap((file) => [...read(file).matchAll(/ icon="([\w-]+)"/g)].map(([, name]) => name!));
  assert.ok(used.length);
  assert.deepEqual(
    used.filter((name) => !early.has(name)),
    [],
    'mark them in icons.tsv and run "npm run icons"',
  );
});
