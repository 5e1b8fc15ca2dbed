import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { PushNotificationItem } from '../../../src/core/records/notifications.ts';
import { testBackend } from '../../testing.ts';
import { requestsOf } from '../service-requests/requests.ts';
import { usersOf } from '../users/people.ts';
import { inboxOf, notify } from './notify.ts';

const hana = 'hana.berg@example.org';
const inbox = `/notification/api/PushNotifications`;
type Page = { data: PushNotificationItem[]; token?: string };

test('an inbox is read in pages, newest first, and belongs to its user in every organization', async () => {
  const { callAs } = testBackend();
  const first = (await callAs('Hana Berg', 'GET', `${inbox}?userId=${hana}&MaxItemCount=20&pageNumber=0`)).body as Page;
  const rest = `${inbox}?userId=${hana}&MaxItemCount=3&ContinuationToken=${first.token}`;
  const second = (await callAs('Hana Berg', 'GET', rest)).body as Page;
  assert.deepEqual({ first: first.data.length, second: second.data.length }, { first: 20, second: 3 });
  const dates = [...first.data, ...second.data].map((entry) => entry.creationDateTime);
  assert.deepEqual(dates, dates.toSorted().reverse());
  assert.equal((await callAs('Rita Song', 'GET', `${inbox}?userId=${hana}`)).status, 403);

  const unread = async () =>
    (await callAs('Hana Berg', 'GET', `${inbox}/summary?userId=${hana}&type=unreadCount`)).body;
  assert.deepEqual(await unread(), { data: 7 });
  const read = first.data.slice(0, 2).map((entry) => ({ ...entry, title: 'forged' }));
  await callAs('Hana Berg', 'PUT', `${inbox}?userId=${hana}`, read);
  assert.deepEqual(await unread(), { data: 5 });
  await callAs('Hana Berg', 'PUT', `${inbox}/${first.data[2]!.id}?userId=${hana}`, {});
  assert.deepEqual(await unread(), { data: 4 });
  const changed = (await callAs('Hana Berg', 'GET', `${inbox}?userId=${hana}&MaxItemCount=3`)).body as Page;
  assert.equal(changed.data[0]!.title, first.data[0]!.title);
  await callAs('Hana Berg', 'PUT', `${inbox}/deleteall?userId=${hana}`, {});
  assert.deepEqual((await callAs('Hana Berg', 'GET', `${inbox}?userId=${hana}`)).body, { data: [] });
});

test('a notice goes where the settings of its reader allow, and to open pages at once', async () => {
  const { app, callAs, call, store } = testBackend();
  const channels = async (): Promise<string[]> => {
    const { body } = await call('GET', `/outside/mailbox/messages?to=${hana}`);
    return (body as { channel: string }[]).map(({ channel }) => channel);
  };
  const readers = [usersOf(store).get('Northfield', hana)!];
  const notice = { topic: 'Service request assigned', readers, text: 'Request 1 is yours.' } as const;

  const address = 'browser-token';
  const register = (identity: string) =>
    callAs('Hana Berg', 'POST', '/notification/api/notification/register', { address, identity });
  assert.equal((await register('rita.song@example.org')).status, 403);
  assert.equal((await register(hana)).status, 200);
  const stream = (await app.request(`/outside/push/${address}`)).body!.pipeThrough(new TextDecoderStream()).getReader();
  await stream.read();

  notify(store, notice);
  assert.deepEqual((await channels()).sort(), ['email', 'push']);
  const event = JSON.parse((await stream.read()).value!.replace(/^data: /, '')) as { data: Record<string, string> };
  assert.equal(event.data['twi_action'], 'user/healthspecialist/appointments');
  await stream.cancel();

  const settings = `/notification/api/notificationsettings/${hana}`;
  assert.deepEqual((await callAs('Hana Berg', 'GET', settings)).body, { data: [] });
  const off = { push: false, email: false, sms: false, ivr: false };
  const record = { id: hana, role: 'x', settings: [{ id: 'a', title: notice.topic, notificationType: off }] };
  await callAs('Hana Berg', 'PUT', settings, record);
  assert.deepEqual((await callAs('Hana Berg', 'GET', settings)).body, {
    data: [{ ...record, role: 'HealthSpecialist' }],
  });
  notify(store, notice);
  assert.equal((await channels()).length, 2);
});

test('a phone belongs to whoever has registered it last, and only that person ends it', async () => {
  const { store, callAs } = testBackend();
  const family = '/notification/api/PushNotifications';
  const device = { deviceToken: 'phone-token', platform: 'fcm' };
  const register = async (who: string) =>
    ((await callAs(who, 'POST', `${family}/registerdevice`, device)).body as { data: string }).data;
  const users = () =>
    store
      .collection<{ user: string }>('devices')
      .all()
      .map(({ user }) => user);

  const former = await register('Hana Berg');
  const latest = await register('Iris Wolf');
  assert.deepEqual(users(), ['iris.wolf@example.org']);
  await callAs('Hana Berg', 'PUT', `${family}/unregisterdevice?registrationId=${former}`, {});
  assert.deepEqual(users(), ['iris.wolf@example.org']);
  await callAs('Iris Wolf', 'PUT', `${family}/unregisterdevice?registrationId=${latest}`, {});
  assert.deepEqual(users(), []);
});

test('people with several organizations read which one a notice comes from', () => {
  const { store } = testBackend();
  const liam = 'liam.ford@example.org';
  const readers = [hana, liam].map((id) => usersOf(store).get('Northfield', id)!);
  notify(store, { topic: 'Service request assigned', readers, text: 'Request 1 is yours.' });
  const texts = (id: string) =>
    inboxOf(store)
      .all(id)
      .map(({ body }) => body);
  assert.ok(texts(hana).includes('Request 1 is yours.'));
  assert.ok(texts(liam).includes('Northfield: Request 1 is yours.'));
});

test('an odd value in a record of old closes no inbox', async () => {
  const { callAs, store } = testBackend();
  const requests = requestsOf(store);
  const request = requests.get('Northfield', 'request-1002')!;
  const formData = JSON.stringify({ orderingFacility: { facility: 7, address: 12 } });
  requests.put('Northfield', request.id, { ...request, id: 'request-old', formData });
  const user = usersOf(store).get('Northfield', hana)!;
  const soon = new Date(Date.now() + 5 * 86_400_000).toUTCString();
  const credentials = user.credentials!.map((credential) => ({ ...credential, expiryDate: soon }));
  usersOf(store).put('Northfield', hana, { ...user, credentials });

  const { status, body } = await callAs('Hana Berg', 'GET', `${inbox}?userId=${hana}`);
  assert.equal(status, 200);
  assert.match((body as Page).data[0]!.body, /^Service request 1002 .* at 7, 12: it is open\./);
});

test('a credential that ends soon is told once', async () => {
  const { callAs, store } = testBackend();
  const mona = 'mona.shah@example.org';
  const user = usersOf(store).get('Northfield', mona)!;
  const expiryDate = new Date(Date.now() + 5 * 86_400_000).toISOString();
  usersOf(store).put('Northfield', mona, {
    ...user,
    credentials: [
      { name: 'Licence', credentialId: '1', issuingOrg: '', issueDate: '', isExpiryAvailable: true, expiryDate },
    ],
  });
  for (let i = 0; i < 2; i++) {
    assert.deepEqual((await callAs('Mona Shah', 'GET', `${inbox}/summary?userId=${mona}`)).body, { data: 1 });
  }
});
