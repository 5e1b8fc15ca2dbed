/*
 * Exercises the map routes through the test backend with a token fetched from it: address search,
 * reverse lookup, time zones and the plain map, then the refusals. The seeded places serve both as
 * the data behind the answers and as the expected values.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { places } from '../seeds/places.ts';
import { testBackend } from '../testing.ts';

test('the map finds the seeded places and the time zone of any point', async () => {
  const { call, callAs } = testBackend();
  const token = String((await callAs('Rita Song', 'GET', '/maps/token')).body);
  const ask = (path: string, authorization = `Bearer ${token}`) =>
    call('GET', `/outside/maps/${path}`, undefined, { authorization });
  const get = async (path: string) => JSON.stringify((await ask(path)).body);

  // The point lies on the Californian coast, so the order of the two names shows that results are
  // sorted by distance from it.
  const near = await get('search/address/json?query=united%20states&lat=37&lon=-122&view=Auto');
  assert.ok(near.indexOf('Bay Health Point') < near.indexOf('Lake Shore Imaging'));
  assert.match(await get('search/address/reverse/json?query=52.6,13.5&view=Auto'), /12 Lindenstrasse/);
  assert.equal(await get('search/address/reverse/json?query=0,0&view=Auto'), '{"addresses":[]}');

  for (const { latitude, longitude, zone } of places) {
    // Both names mean the same zone; the lookup answers with the newer one.
    const id = zone.id === 'Asia/Calcutta' ? 'Asia/Kolkata' : zone.id;
    const answer = await get(`timezone/byCoordinates/json?query=${latitude},${longitude}`);
    assert.ok(answer.includes(`"Id":"${id}"`), `${id}: ${answer}`);
    assert.ok(answer.includes(`"StandardOffset":"${zone.standardOffSet}"`), answer);
  }
  // Letters become NaN, which fails the range check.
  assert.equal((await ask('timezone/byCoordinates/json?query=a,b')).status, 400);
  assert.equal((await ask('timezone/byCoordinates/json?query=0,0', 'Bearer null')).status, 401);

  const outlines = await get('plain.json');
  assert.match(outlines, /"kind":"land"/);
  assert.match(outlines, /Elbe Day Hospital.*\[9.99,53.54\]/);

  // `exp` counts seconds, `Date.now()` milliseconds.
  const { exp } = JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString()) as { exp: number };
  assert.ok(exp > Date.now() / 1000);
});
