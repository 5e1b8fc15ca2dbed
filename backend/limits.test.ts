import assert from 'node:assert/strict';
import { test } from 'node:test';
import { testBackend } from './testing.ts';

const forms = '/orderformmanagement/api/OrderForm';
const requests = '/servicemanagement/api/serviceRequest';
const invitation = { id: 'new@example.org', firstName: 'New', lastName: 'Person', vendorName: 'Northfield' };
const nested = (depth: number) => '['.repeat(depth) + ']'.repeat(depth);

test('what nobody would send is refused in words, and stalls nobody', async () => {
  const { callAs } = testBackend();
  const cases: [method: string, address: string, body: string | undefined, status: number][] = [
    ['POST', forms, `{"name":"${'x'.repeat(2_000_000)}"}`, 413],
    ['POST', forms, `{"name":"Deep","procedures":[{"procedureId":${nested(50_000)}}]}`, 400],
    ['POST', forms, `{"name":"Long","procedures":[${'{},'.repeat(6000)}{}]}`, 400],
    ['GET', `${forms}/NextSet?Sort=__proto__`, undefined, 400],
    ['GET', `${requests}?PageLimit=5&Sort=constructor:desc`, undefined, 400],
    ['GET', `${requests}?PageLimit=5&Sort=creationdate:desc`, undefined, 200],
    ['GET', '/user/api/UserDetails?sort=toString', undefined, 400],
    ['POST', '/user/api/Requester', JSON.stringify({ ...invitation, url: `${'/'.repeat(250_000)}x` }), 200],
  ];
  // Its own time: the machine may have other work.
  const started = process.cpuUsage();
  for (const [method, address, body, status] of cases) {
    const reply = await callAs('Ada Quinn', method, address, body);
    assert.equal(reply.status, status, address);
    if (status >= 400) assert.match((reply.body as { errorMessage: string }).errorMessage, /^The /);
  }
  const { user, system } = process.cpuUsage(started);
  assert.ok(user + system < 3_000_000);
});
