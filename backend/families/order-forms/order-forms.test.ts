import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { OrderForm, TagRecord } from '../../../src/core/records/order-forms.ts';
import type { Procedure } from '../../../src/core/records/procedures.ts';
import { testBackend } from '../../testing.ts';
import type { StoredRequest } from '../service-requests/requests.ts';

const family = '/orderformmanagement/api/OrderForm';

function start() {
  const { callAs, store } = testBackend();
  async function ask<T>(method: string, address: string, body?: unknown, who = 'Ada Quinn') {
    const path = /^\/(tag|proc|service|user)/.test(address) ? address : `${family}${address}`;
    const reply = await callAs(who, method, path, body);
    return { status: reply.status, ...(reply.body as { data: T; token?: string; errorMessage?: string }) };
  }
  const find = async (name: string) => (await ask<OrderForm[]>('GET', `/search/${name}`)).data[0]!;
  return { ask, find, store };
}

const names = (records: { name: string }[]) => records.map((record) => record.name);

test('forms are listed page by page, whatever the page sizes, and restricted by everything asked for', async () => {
  const { ask } = start();
  const seen: string[] = [];
  let token: string | undefined = '';
  for (const size of [5, 20, 20]) {
    const address: string = `/NextSet?MaxItemCount=${size}&Sort=asc&ContinuationToken=${token ?? ''}`;
    const page = await ask<OrderForm[]>('GET', address);
    seen.push(...names(page.data));
    token = page.token;
  }
  assert.equal(token, undefined);
  assert.equal(seen.length, 29);
  assert.deepEqual(
    seen,
    seen.toSorted((a, b) => a.localeCompare(b)),
  );

  const { data: tags } = await ask<TagRecord[]>('GET', '/tagmanagement/api/tag');
  const radiation = tags.find((tag) => tag.name === 'Radiation badge')!;
  const { data: procedures } = await ask<Procedure[]>('GET', '/proceduremanagement/api/procedure');
  const id = (name: string) => procedures.find((procedure) => procedure.name === name)!.id;
  const cases: [query: string, expected: string[]][] = [
    [`Tags=${radiation.id}&Procedures=&SearchFormName=`, ['Urgent imaging']],
    [`Procedures=${id('Swab')}`, ['Swab collection']],
    // The newest first, unless an order is asked for.
    [`Procedures=${id('Laboratory')}`, ['Swab collection', 'All procedures']],
    ['AssociatedUsers=INES.LOPEZ@example.org', ['Invited only']],
    ['SearchFormName=IMAGING&Sort=desc', ['Urgent imaging', 'Imaging on call']],
  ];
  for (const [query, expected] of cases) {
    assert.deepEqual(names((await ask<OrderForm[]>('GET', `/NextSet?MaxItemCount=20&${query}`)).data), expected, query);
  }
});

test('a saved form keeps unknown members, takes links from the stored records and a name nobody has', async () => {
  const { ask, find } = start();
  const { id, ...loaded } = await find('Invited only');
  assert.deepEqual(
    loaded.associatedUser.map((user) => [user.firstName, user.invitedStatus]),
    [['Ines', 'Invited']],
  );
  const sent = {
    ...loaded,
    name: '  Brand new ',
    colour: 'green',
    procedures: [{ ...loaded.procedures![0]!, parentHierarchy: 'forged' }],
  };
  const made = await ask<{ id: string }>('POST', '', sent);
  const stored = (await find('brand')) as OrderForm & { colour: string };
  assert.deepEqual([stored.id, stored.name, stored.colour], [made.data.id, 'Brand new', 'green']);
  assert.deepEqual(stored.procedures, [loaded.procedures![0]]);

  assert.equal((await ask('GET', '/checkname/BRAND%20NEW')).status, 400);
  assert.equal((await ask('GET', '/checkname/Brand%20newer')).status, 200);
  assert.equal((await ask('PUT', '', { ...stored, name: 'invited ONLY' })).status, 400);
  assert.equal((await ask('PUT', '', { ...stored, associatedUser: [] })).status, 200, 'its own name');
  assert.equal((await ask('PUT', '', { ...loaded, id: 'gone' })).status, 404);
  assert.deepEqual((await find('brand')).associatedUser, []);
  assert.equal((await ask('POST', '', { ...sent, name: 'Empty', procedures: [] })).status, 400);
  const bare = { orderingFacility: {} };
  assert.equal(
    (await ask('POST', '', { ...sent, name: 'Bare', sections: bare })).status,
    400,
    'no request could use it',
  );
  assert.equal((await find('Invited only')).id, id);
});

test('a form that names what is gone is refused with its name', async () => {
  const { ask, find } = start();
  const form = await find('Invited only');
  const gone = { id: 'gone', firstName: 'Gus', lastName: 'Lee' };
  const level = { ...gone, emaildId: 'gone@example.org', waitingTime: '00:10' };
  const escalationConfig = { retryEscalation: false, escalationLevels: [level] };
  for (const [change, name] of [
    [{ tags: [{ id: 'gone', name: 'Weekend' }] }, 'Weekend'],
    [{ procedures: [...form.procedures!, { procedureId: 'gone', procedureName: 'Swab' }] }, 'Swab'],
    [{ associatedUser: [gone] }, 'Gus Lee'],
    [{ orderFormConfig: { ...form.orderFormConfig, escalationConfig } }, 'Gus Lee'],
  ] as const) {
    const { status, errorMessage } = await ask('PUT', '', { ...form, ...change });
    assert.deepEqual([status, errorMessage], [400, `${name} can no longer be chosen.`]);
  }
});

test('an escalation path without levels is refused, and one that was stored long ago breaks no list', async () => {
  const { ask, find, store } = start();
  const form = await find('Invited only');
  const broken = { ...form.orderFormConfig, escalationConfig: { retryEscalation: true } };
  assert.equal((await ask('PUT', '', { ...form, orderFormConfig: broken })).status, 400);

  const requests = store.collection<StoredRequest>('service-requests');
  const request = requests.all('northfield').find(({ status }) => status === 'Requested')!;
  requests.put('northfield', request.id, { ...request, orderFormConfig: broken as StoredRequest['orderFormConfig'] });
  const list = await ask<{ id: string }[]>(
    'GET',
    '/servicemanagement/api/serviceRequest?PageLimit=50&Status=requested',
  );
  assert.equal(list.status, 200);
});

test('requesters see only the forms they may use', async () => {
  const { ask, find } = start();
  const own = await ask<OrderForm[]>('GET', '/requester/rita.song@example.org', undefined, 'Rita Song');
  assert.equal(own.data.length, 11);
  const others = own.data.flatMap((form) => form.associatedUser).filter(({ id }) => id !== 'rita.song@example.org');
  assert.deepEqual(others, [], 'with their numbers and addresses');
  const levels = ({ orderFormConfig }: OrderForm) => orderFormConfig!.escalationConfig!.escalationLevels;
  const imaging = own.data.find(({ name }) => name === 'Imaging on call')!;
  assert.deepEqual(levels(imaging), [{ waitingTime: '24:00' }, { waitingTime: '48:00' }]);
  assert.equal(levels(await find('Imaging on call'))[0]!.emaildId, 'ada.quinn@example.org');
  assert.equal((await ask('GET', '/requester/otto.klein@example.org', undefined, 'Rita Song')).status, 403);
  assert.equal((await ask('GET', '/NextSet', undefined, 'Rita Song')).status, 403);
  assert.deepEqual((await ask('GET', '/requester/ravi.menon@example.org')).data, []);
});

test('a deleted tag, procedure or person leaves the forms, and a form without procedures goes', async () => {
  const { ask, find } = start();
  const tags = async () => (await ask<TagRecord[]>('GET', '/tagmanagement/api/tag')).data;
  assert.equal((await ask('POST', '/tagmanagement/api/tag', { name: 'home VISIT' })).status, 400);
  await ask('POST', '/tagmanagement/api/tag', { name: 'Stretcher', description: '', isMandatoryTag: true });
  assert.equal((await tags()).at(-1)!.name, 'Stretcher', 'the newest comes last');

  const [tag] = (await find('Flexible care')).tags;
  assert.equal((await ask('DELETE', `/tagmanagement/api/tag/${tag!.id}`)).status, 200);
  assert.deepEqual((await find('Flexible care')).tags, []);

  const [swab] = (await find('Swab collection')).procedures!;
  const address = `/proceduremanagement/api/procedure/${swab!.procedureId}`;
  const refused = await ask('DELETE', `${address}?forceDelete=false&preCheck=true`);
  assert.match(refused.errorMessage!, /"LinkedOrderForm":\["Swab collection"\]/);
  assert.equal((await ask('DELETE', `${address}?forceDelete=true&preCheck=false`)).status, 200);
  assert.equal(await find('Swab collection'), undefined);

  const escalatesTo = async () =>
    (await find('Imaging on call')).orderFormConfig!.escalationConfig!.escalationLevels.map(({ emaildId }) => emaildId);
  const [ada, leo] = await escalatesTo();
  assert.equal((await ask('DELETE', `/user/api/Administrator/${leo}`)).status, 200);
  assert.deepEqual(await escalatesTo(), [ada]);
  const ofRita = async () => (await ask<OrderForm[]>('GET', '/NextSet?AssociatedUsers=rita.song@example.org')).data;
  assert.notEqual((await ofRita()).length, 0);
  assert.equal((await ask('DELETE', '/user/api/Requester/rita.song@example.org')).status, 200);
  assert.deepEqual(await ofRita(), []);
});
