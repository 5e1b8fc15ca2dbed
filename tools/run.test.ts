import assert from 'node:assert/strict';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { after, test } from 'node:test';
import { root, run } from './run.ts';

const folder = mkdtempSync(join(tmpdir(), 'orvanta-'));
after(() => rmSync(folder, { recursive: true }));

const cases = [
  {
    name: 'killed',
    program: 'process.kill(process.pid, "SIGKILL")',
    says: /killed\.js was ended by SIGKILL, .*memory/,
  },
  {
    name: 'without-helper',
    program: 'console.log("The service was stopped"); process.exit(127)',
    says: /within .*without-helper\.js was ended .*memory/,
  },
  { name: 'failed', program: 'console.log("No such file"); process.exit(1)', says: /^No such file\n$/ },
];

for (const { name, program, says } of cases) {
  test(`says why a program has ended that can't: ${name}`, async () => {
    const file = join(folder, `${name}.js`);
    writeFileSync(file, program);
    const { code, output } = await run(relative(root, file), []);
    assert.notEqual(code, 0);
    assert.match(output, says);
  });
}
