import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Endpoint } from './endpoint.ts';
import { Router } from './router.ts';

const paths = [
  '/user/api/:role',
  '/user/api/:role/:id',
  '/user/api/UserDetails/:email',
  '/user/api/UserDetails/updateLogin',
];
const router = new Router(
  paths.map((path): Endpoint => ({ method: 'GET', path, mayCall: 'anybody', answer: () => ({}) })),
);

test('fixed words win over values, letter case and a closing slash do not matter', () => {
  const cases: [string, string, Record<string, string>][] = [
    ['/USER/api/Requester', paths[0]!, { role: 'Requester' }],
    ['/user/api/userdetails/ada%40example.org', paths[2]!, { email: 'ada@example.org' }],
    ['/user/api/UserDetails/UpdateLogin/', paths[3]!, {}],
    ['/user/api/Requester/a%2Fb', paths[1]!, { role: 'Requester', id: 'a/b' }],
  ];
  for (const [address, path, params] of cases) {
    const match = router.find('GET', address);
    assert.equal(match?.endpoint.path, path, address);
    assert.deepEqual(match?.params, params, address);
  }
  assert.throws(() => router.find('GET', '/user/api/Requester/%2E%2E'), { status: 400 });
});
