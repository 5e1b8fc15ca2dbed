import assert from 'node:assert/strict';
import { test } from 'node:test';
import { patched } from './patch.ts';

test('a patch is applied as a whole or not at all, and only to permitted paths', () => {
  const record = { name: 'Ada', role: 'Requester', address: { city: 'Berlin' } };
  const change = (...patch: unknown[]): object => patched(record, patch, ['/name', '/address']);
  const rename = { op: 'replace', path: '/name', value: 'Eve' };

  assert.deepEqual(change(), record);
  assert.deepEqual(change(rename, { op: 'add', path: '/address/zipCode', value: '1' }), {
    name: 'Eve',
    role: 'Requester',
    address: { city: 'Berlin', zipCode: '1' },
  });
  for (const bad of [
    { op: 'replace', path: '/role', value: 'Administrator' },
    { op: 'copy', from: '/role', path: '/name' },
    { op: 'replace', path: '', value: {} },
    { op: 'replace', path: '/address/street', value: 'x' },
    { op: 'add', path: '/address/__proto__/x', value: 1 },
    { op: 'test', path: '/name', value: 'Bob' },
    { op: 'destroy', path: '/name' },
    null,
  ]) {
    assert.throws(() => change(rename, bad), { status: 400 }, JSON.stringify(bad));
  }
  assert.equal(record.name, 'Ada');
});

test('values are moved and copied, also over others, and hundreds of times without a long wait', () => {
  const change = (...patch: unknown[]): object => patched({ a: [1, 2, 3], b: { c: 'x' } }, patch, ['/a', '/b']);
  assert.deepEqual(change({ op: 'move', from: '/a/0', path: '/a/2' }), { a: [2, 3, 1], b: { c: 'x' } });
  assert.deepEqual(change({ op: 'move', from: '/a', path: '/b' }), { b: [1, 2, 3] });
  assert.deepEqual(change({ op: 'copy', from: '/b/c', path: '/a/-' }), { a: [1, 2, 3, 'x'], b: { c: 'x' } });
  for (const from of ['/a/7', '/b/d', '/b']) {
    assert.throws(() => change({ op: 'move', from, path: '/b/c' }), { status: 400 }, from);
  }
  const long = Array.from({ length: 100_000 }, (_, i) => i);
  const moves = Array<object>(498).fill({ op: 'move', from: '/a/0', path: '/a/50000' });
  const started = process.cpuUsage();
  patched({ a: long }, moves, ['/a']);
  assert.ok(process.cpuUsage(started).user < 2_000_000);
});

test('copies of copies end before they grow beyond all measure', () => {
  const doubling = Array.from({ length: 40 }, () => ({ op: 'copy', from: '/notes', path: '/notes/-' }));
  const started = process.cpuUsage();
  assert.throws(() => patched({ notes: ['x'.repeat(1000)] }, doubling, ['/notes']), { status: 413 });
  assert.ok(process.cpuUsage(started).user < 500_000);
  assert.throws(() => patched({ notes: [] }, Array(501).fill({ op: 'test', path: '/notes', value: [] }), ['/notes']), {
    status: 400,
  });
});
