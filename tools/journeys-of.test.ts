import assert from 'node:assert/strict';
import { test } from 'node:test';
import { journeysOf } from './journeys-of.ts';

test('a folder or file has the few journeys that lead through it', () => {
  for (const [tested, journey] of [
    ['src/maps', 'maps'],
    ['src/maps/set-location.ts', 'maps'],
    ['src/ovel', 'preorders'],
    ['src/shell/login', 'sign-in'],
  ] as const) {
    const journeys = journeysOf([tested]);
    assert.ok(journeys.includes(`journeys/${journey}.spec.ts`) && journeys.length <= 4, `${tested}: ${journeys}`);
  }
  assert.deepEqual(journeysOf(['src/core/state', 'src/kit/pickers', 'tools']), []);
});
