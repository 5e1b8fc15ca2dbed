import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { after, test } from 'node:test';
import { testBackend } from './testing.ts';

const folder = mkdtempSync(join(tmpdir(), 'orvanta-site-'));
after(() => rmSync(folder, { recursive: true }));
for (const [file, text] of Object.entries({
  'secret.txt': 'secret',
  'site/index.html': 'the page',
  'site/main-a1b2c3d4.js': 'the program',
  'site/main-a1b2c3d4.js.br': 'the program, compressed',
  'site/assets/help/Requester OH/index.htm': 'the manual',
})) {
  mkdirSync(dirname(join(folder, file)), { recursive: true });
  writeFileSync(join(folder, file), text);
}
const { app } = testBackend({ site: join(folder, 'site') });

test('addresses lead to files of the site or to its page, and never out of it', async () => {
  const forGood = 'public, max-age=31536000, immutable';
  for (const [path, status, text, caching] of [
    ['/', 200, 'the page', 'no-cache'],
    ['/user/administrator/servicerequest/assign/1/jane.doe@clinic.example', 200, 'the page', 'no-cache'],
    ['/main-a1b2c3d4.js', 200, 'the program', forGood],
    ['/assets/help/Requester%20OH/index.htm', 200, 'the manual', 'no-cache'],
    // An open tab may ask for a file of an earlier release. Neither a page nor a lasting answer may come in its place.
    ['/chunk-a1b2c3d4.js', 404, undefined, 'no-store'],
    ['/..%2fsecret.txt', 404, undefined, 'no-store'],
    ['/assets/%2e%2e%2f%2e%2e%2fsecret.txt', 404, undefined, 'no-store'],
    ['/..%5csecret.txt', 404, undefined, 'no-store'],
  ] as const) {
    const answer = await app.request(path);
    assert.deepEqual([answer.status, answer.headers.get('cache-control')], [status, caching], path);
    if (text) assert.equal(await answer.text(), text, path);
  }
});

test('browsers get the compressed copy that they understand', async () => {
  const ask = (accepted: string) => app.request('/main-a1b2c3d4.js', { headers: { 'accept-encoding': accepted } });
  const small = await ask('gzip, deflate, br, zstd');
  assert.equal(small.headers.get('content-encoding'), 'br');
  assert.equal(await small.text(), 'the program, compressed');
  assert.equal((await ask('identity')).headers.get('content-encoding'), null);
});
