import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';

const root = join(import.meta.dirname, '../..');
const declaration = /^export (?:abstract |async )*(?:class|function\*?|const|interface|type|enum) ([\w$]+)/gm;

// A test does not make alive what no page uses. Helpers of tests have the name "testing.ts".
test('the application itself uses all that it exports', () => {
  const uses = new Map<string, number>();
  const exported: string[] = [];
  for (const file of globSync('{src,backend,tools}/**/*.{ts,html}', { cwd: root })) {
    if (/\.(spec|test)\.ts$|\btesting\.ts$/.test(file)) continue;
    const text = readFileSync(join(root, file), 'utf8');
    for (const [word] of text.matchAll(/[\w$]+/g)) uses.set(word, (uses.get(word) ?? 0) + 1);
    for (const [, name] of text.matchAll(declaration)) exported.push(name!);
  }
  assert.ok(exported.length > 1000);
  assert.deepEqual(
    exported.filter((name) => uses.get(name) === 1),
    [],
  );
});
