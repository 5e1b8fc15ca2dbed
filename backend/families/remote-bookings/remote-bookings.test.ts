import assert from 'node:assert/strict';
import { test } from 'node:test';
import type {
  FleetSystemRecord,
  QuoralAvailabilityAnswer,
  QuoralCaseTask,
  TesselRequestRecord,
} from '../../../src/core/records/remote-bookings.ts';
import { testBackend } from '../../testing.ts';

const bea = 'bea.wong@example.org';
const remote = '/outside/quoral';
const endpoint = `${remote}/x_vxqrt_csm_quoral`;
const days = (count: number): string => new Date(Date.now() + count * 86_400_000).toISOString();

function testRemote() {
  const backend = testBackend();
  const token = async (who = 'Bea Wong'): Promise<string> => {
    const { status, body } = await backend.callAs(who, 'GET', '/fleet/tessel_token', undefined, {
      vendor: 'Southbank',
    });
    assert.equal(status, 200);
    return (body as { access_token: string }).access_token;
  };
  /** A call of the remote scanning service, which knows its caller by the bare token alone. */
  async function ask<T>(method: string, path: string, body?: unknown, who?: string) {
    const reply = await backend.call(method, path, body, { authorization: await token(who) });
    return { status: reply.status, body: reply.body as T };
  }
  const list = (offset = 0, who?: string, email = bea) =>
    ask<{ result: TesselRequestRecord[] }>(
      'GET',
      `${remote}/now/table/x_vxqrt_csm_quoral_quoral?customer_email_id=${email}&&sysparm_offset=${offset}`,
      undefined,
      who,
    );
  const tasks = (id: string, who?: string) =>
    ask<{ result: QuoralCaseTask[] }>(
      'GET',
      `${remote}/now/table/x_vxqrt_csm_quoral_vxs_core_delivery_quoral_case_task?sysparm_query=parent=${id}`,
      undefined,
      who,
    );
  const slots = (country = 'Germany') =>
    ask<QuoralAvailabilityAnswer>('POST', `${endpoint}/qk/getAvailabilities`, {
      startDate: days(1),
      endDate: days(4),
      country,
    });
  return { ...backend, ask, list, tasks, slots };
}

function booking(serial: string, starts: string[], changes: object = {}) {
  return {
    booking_request: {
      equipment: { customer_number: '700412', serial_number: serial, material_number: '10001' },
      requestor_email_id: bea,
      procedure: 'MR_HEAD',
      short_description: 'Knee',
      service: 'KTR_SERVICE_WO_SHADOWING_ACTIVE_SCANNING',
      doctor_on_duty_contact: '12345',
      doctor_on_duty_name: 'Ann Day',
      doctor_on_duty_email_id: 'ann@example.org',
      patient_manager_contact: '54321',
      patient_manager_email_id: 'max@example.org',
      patient_manager_name: 'Max Low',
      ...changes,
    },
    slots: starts.map((start) => ({ scheduled_start: start, estimated_end: start.replace(/T\d\d/, 'T23') })),
  };
}

test('fleet and token are for requesters of organizations that book remote scanning', async () => {
  const { callAs, call } = testRemote();
  const fleet = async (who: string) => {
    const { status, body } = await callAs(who, 'GET', '/fleet/getEquipments');
    return { status, systems: (body as { systems: FleetSystemRecord[] }).systems };
  };
  assert.equal((await fleet('Bea Wong')).systems.length, 5);
  assert.deepEqual((await fleet('Carl Dunn')).systems, []);
  for (const who of ['Rosa Lind', 'Rita Song']) assert.equal((await fleet(who)).status, 403, who);

  const table = `${remote}/now/table/x_vxqrt_csm_quoral_quoral`;
  assert.equal((await call('GET', table)).status, 401);
  assert.equal((await callAs('Bea Wong', 'GET', table)).status, 401, 'the identity token is no key to it');
  const picture = await call('GET', '/outside/fleet-images/static/images/10001.jpg');
  assert.equal(picture.headers.get('content-type'), 'image/svg+xml');
});

test('a booked slot makes an appointment that only the person who booked can see and cancel', async () => {
  const { ask, list, tasks, slots } = testRemote();
  const free = (await slots()).body.availabilities!;
  assert.ok(free.some(({ startDate, endDate }) => startDate.slice(0, 10) < endDate.slice(0, 10)));
  const start = free.find(({ startDate }) => startDate.includes('T10:30'))!.startDate;
  const create = (...sent: Parameters<typeof booking>) =>
    ask<{ errorMessage?: string }>('POST', `${endpoint}/dffleetintegration/createcase`, booking(...sent));

  assert.equal((await create('S1', [start])).status, 200);
  assert.ok(!(await slots()).body.availabilities!.some(({ startDate }) => startDate === start));
  const refused: [status: number, ...Parameters<typeof booking>][] = [
    [409, 'S2', [start]],
    [400, 'S2', [days(-1)]],
    [400, 'S2', []],
    [400, 'S4', [days(2)]],
    [403, 'S2', [days(2)], { requestor_email_id: 'carl.dunn@example.org' }],
  ];
  for (const [status, ...sent] of refused) assert.equal((await create(...sent)).status, status, JSON.stringify(sent));

  const [newest] = (await list()).body.result;
  assert.equal(newest?.doctor_on_duty_conatct, '12345');
  const [task, ...others] = (await tasks(newest.sys_id)).body.result;
  assert.deepEqual([task?.state, task?.scheduled_start, others], ['1', start.replace('T', ' '), []]);

  const cancel = async (who?: string) =>
    (
      await ask(
        'POST',
        `${endpoint}/quoralslotcancellation/cancel`,
        { case_task_id: task!.sys_id, action: 'cancellation' },
        who,
      )
    ).status;
  assert.deepEqual(
    { list: (await list(0, 'Carl Dunn')).status, tasks: (await tasks(newest.sys_id, 'Carl Dunn')).status },
    { list: 403, tasks: 403 },
  );
  assert.deepEqual(
    { byAnother: await cancel('Carl Dunn'), first: await cancel(), again: await cancel() },
    { byAnother: 403, first: 200, again: 400 },
  );
  assert.equal((await tasks(newest.sys_id)).body.result[0]?.state, '7');
});

test('bookings come in pages, and countries without operators say so', async () => {
  const { list, slots } = testRemote();
  const sizes = [];
  for (const offset of [0, 20, 40, 60]) sizes.push((await list(offset)).body.result.length);
  assert.deepEqual(sizes, [20, 20, 5, 0]);
  const { availabilities, issues } = (await slots('Nepal')).body;
  assert.deepEqual([availabilities, issues], [[], 'No operator is available in Nepal.']);
});
