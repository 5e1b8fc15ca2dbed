import assert from 'node:assert/strict';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { after, test } from 'node:test';
import { Worker } from 'node:worker_threads';
import { openStore, resetStore } from './server.ts';
import { storageFault } from './store.ts';

const data = mkdtempSync(join(tmpdir(), 'orvanta-store-'));
const file = join(data, 'orvanta.sqlite');
after(() => rmSync(data, { recursive: true }));

test('a call waits while another program holds the file', async () => {
  const store = openStore(data);
  const program = `
    const database = new (require('node:sqlite').DatabaseSync)(${JSON.stringify(file)});
    database.exec('BEGIN EXCLUSIVE');
    require('node:worker_threads').parentPort.postMessage('');
    setTimeout(() => database.exec('COMMIT'), 300);`;
  const other = new Worker(program, { eval: true });
  await new Promise((resolve) => other.once('message', resolve));
  store.transaction(() => store.collection('notes').put('', '1', {}));
  assert.deepEqual(store.collection('notes').get('', '1'), {});
  store.close();
  await other.terminate();
});

test('a full disk is named as one, also when it has ended the transaction', () => {
  const store = openStore(data);
  const database = new DatabaseSync(file);
  database.exec(`PRAGMA max_page_count = 1; CREATE TRIGGER full BEFORE INSERT ON records WHEN new.kind = 'full'
    BEGIN SELECT RAISE(ROLLBACK, 'no room'); END`);
  assert.throws(
    () => database.exec(`CREATE TABLE large AS SELECT zeroblob(1000000)`),
    (error) => /disk is full/.test(storageFault(error) ?? ''),
  );
  assert.throws(() => store.transaction(() => store.collection('full').put('', '1', {})), /no room/);
  database.close();
  store.close();
});

test('a damaged file is named as one, and a reset makes it whole', () => {
  openStore(data).close();
  const whole = readFileSync(file);
  const damages = [
    Buffer.alloc(10_000, 7),
    whole.subarray(0, whole.length / 2),
    Buffer.from(whole).fill(7, 400_000, 440_000),
  ];
  for (const damage of damages) {
    writeFileSync(file, damage);
    assert.throws(() => openStore(data), /damaged.*npm run reset/);
    resetStore(data);
    openStore(data).close();
  }
});
