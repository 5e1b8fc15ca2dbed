import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Call } from './endpoint.ts';
import { found, pageOf, sorted } from './lists.ts';

const row = (id: string, name?: string): { id: string; name?: string } => ({ id, ...(name ? { name } : {}) });
const by = [{ value: (each: { name?: string }) => each.name }];

function call(query: Record<string, string>, path = '/a'): Call {
  return { path, query: new Map(Object.entries(query)) } as unknown as Call;
}

test('missing values stand last in both directions, equal ones by id', () => {
  const rows = [row('4'), row('3', 'b'), row('1', 'B'), row('2', 'a'), row('5', 'c')];
  const ids = (descending: boolean): string =>
    sorted(rows, [{ value: (each) => each.name, descending }])
      .map(({ id }) => id)
      .join('');
  assert.equal(ids(false), '21354');
  assert.equal(ids(true), '51324');
});

test('a continuation token holds when the page size changes and its row is gone, but only for its query', () => {
  const rows = ['a', 'b', 'c', 'd', 'e'].map((name) => row(name, name));
  const first = pageOf(call({ tags: 'x', pagelimit: '2' }), rows, { by, size: 2 });
  assert.deepEqual(
    first.data.map(({ id }) => id),
    ['a', 'b'],
  );
  const next = { tags: 'x', pagelimit: '3', continuationtoken: first.token! };
  const rest = rows.filter(({ id }) => id !== 'b');
  const second = pageOf(call(next), rest, { by, size: 3 });
  assert.deepEqual(
    second.data.map(({ id }) => id),
    ['c', 'd', 'e'],
  );
  assert.equal(second.token, undefined);
  for (const other of [call({ ...next, tags: 'y' }), call(next, '/b'), call({ ...next, continuationtoken: 'x' })]) {
    assert.throws(() => pageOf(other, rest, { by, size: 3 }), { status: 400 });
  }
});

test('a search finds a name in both written orders, and its parts in one value only', () => {
  const finds = (text: string) => found(text, 'rita.song@example.org', 'Rita Song', undefined);
  for (const text of ['', ' SONG ', 'rita s', 'Song, Rita', 'Song , Rita', 'song,']) assert.ok(finds(text), text);
  for (const text of ['song rita', 'Song, Otto', 'Rita Song, example']) assert.ok(!finds(text), text);
});
