import type { BrowserContextOptions, Page } from '@playwright/test';
import type { ServiceRequest } from '../src/core/records/service-requests.ts';
import { expect, expire, now, pick, signIn, start, test } from './fixtures.ts';
import { sleep } from './steps.ts';

const minute = 60_000;
const store = '/servicemanagement/api/serviceRequest/healthspecialist';
const told = (page: Page, text: string | RegExp) => page.locator('vx-notification-item').getByText(text).first();

/** A specialist's phone, beside an administrator's list of what is under way. */
async function follow(open: (options?: BrowserContextOptions) => Promise<Page>) {
  // A zone in which the next hours belong to today, and where today is the day of the seeds.
  const timezoneId = start.getUTCHours() < 12 ? 'Etc/GMT-1' : 'Etc/GMT+6';
  const hana = await open({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    timezoneId,
    permissions: ['geolocation'],
    geolocation: { latitude: 52, longitude: 13 },
  });
  const ada = await open();
  // The phone's clock was set by hand.
  await hana.clock.setSystemTime(start.getTime() - 5 * minute);
  await Promise.all([signIn(hana, 'Hana Berg', '/user/healthspecialist/appointments'), signIn(ada, 'Ada Quinn')]);
  await ada.locator('#status-dropdown').click();
  for (const name of ['Assigned', 'On The Way', 'Arrived', 'Started', 'Completed']) {
    await ada.getByRole('option', { name }).click();
  }
  await ada.keyboard.press('Escape');
  // An answer that is under way while time passes counts as late. The last one brings what is completed.
  await expect(ada.locator('vx-table-row').getByText('Completed').first()).toBeVisible();

  const card = (number: number) => hana.locator(`#request-${number}`);
  const openSteps = (number: number) => card(number).getByRole('button', { name: 'Update' }).tap();
  const take = (step: string) => hana.locator(`vx-menu-item[label="${step}"]:visible`).tap();
  const choose = async (number: number, step: string): Promise<void> => {
    await openSteps(number);
    await take(step);
  };
  let headers: Record<string, string> = {};
  ada.on('request', (request) => {
    const { authorization = '', 'vendor-id': vendor = '' } = request.headers();
    if (authorization) headers = { authorization, 'vendor-id': vendor };
  });
  const storedRequest = async (number: number): Promise<ServiceRequest | undefined> => {
    const answer = await ada.request.get(`${store}/hana.berg@example.org`, { headers });
    const { data } = (await answer.json()) as { data: ServiceRequest[] };
    return data.find(({ id }) => id === `request-${number}`);
  };
  const agree = async (number: number, status: string, stored = status): Promise<void> => {
    await expect(card(number).locator('.status')).toHaveText(status);
    await ada.clock.fastForward(30_000);
    await expect(ada.locator(`#request-${number}`)).toContainText(stored);
    expect((await storedRequest(number))?.status).toBe(stored);
  };
  return { hana, phone: hana.context(), card, openSteps, take, choose, agree, storedRequest };
}

test('the specialist, the administrator and the store agree after every step on a phone, also in a lift', async ({
  open,
}) => {
  const { hana, phone, card, choose, agree, storedRequest } = await follow(open);
  await agree(1015, 'On the way', 'OnTheWay');
  // A look at another month leaves today as it is.
  await hana.locator('#calendarIconButton').tap();
  await hana.getByRole('button', { name: 'Next' }).tap();
  await hana.getByRole('button', { name: 'Close calendar' }).first().tap();
  await agree(1015, 'On the way', 'OnTheWay');
  // In a lift.
  await phone.setOffline(true);
  await choose(1015, 'Arrived');
  await expect(told(hana, 'You are offline. Nothing was sent')).toBeVisible();
  await agree(1015, 'On the way', 'OnTheWay');
  await phone.setOffline(false);
  await choose(1015, 'Arrived');
  await agree(1015, 'Arrived');
  await card(1015).getByRole('button', { name: 'More' }).tap();
  await hana.locator('vx-menu-item[label="Change Arrival Time"]:visible').tap();
  await hana.getByRole('button', { name: 'Save' }).tap();
  await expect(told(hana, 'Arrival Time updated successfully')).toBeVisible();
  // Ten minutes from now are proposed, whatever the phone takes for now.
  const arrival = (await storedRequest(1015))!.statusChangeHistory.findLast(
    ({ statusName }) => statusName === 'Arrived',
  );
  const ahead = Date.parse(arrival!.statusChangeTimestamp) - now();
  expect(ahead / minute).toBeGreaterThan(8);
  expect(ahead / minute).toBeLessThan(11);
});

test('a phone marks an arrival where that is switched on', async ({ open }) => {
  const { hana, phone, choose, agree } = await follow(open);
  const switchAutoArrival = async (isOn: boolean): Promise<void> => {
    await hana.locator('#menu-button').tap();
    await hana.locator('#settings_mobile').tap();
    const autoArrival = hana.getByRole('switch', { name: /^Automatically marked as arrived/ });
    await autoArrival.tap();
    await expect(autoArrival).toHaveAttribute('aria-checked', String(isOn));
    await hana.locator('#back-button').tap();
    await hana.getByRole('tab', { name: 'Appointments' }).tap();
  };

  // At the facility the phone is to mark no arrival, and then is to, without another move.
  await phone.setGeolocation({ latitude: 52.4, longitude: 13.05 });
  await hana.clock.fastForward(30_000);
  await switchAutoArrival(false);
  await choose(1014, 'On the way');
  await agree(1014, 'On the way', 'OnTheWay');
  await hana.clock.fastForward(30_000);
  await agree(1014, 'On the way', 'OnTheWay');
  await switchAutoArrival(true);
  await agree(1014, 'Arrived');
});

test('a step that the end of a sign-in has stopped is taken again', async ({ open }) => {
  const { hana, openSteps, take, choose, agree } = await follow(open);
  // The sign-in runs out right before a step.
  await hana.clock.fastForward('10:00');
  await openSteps(1015);
  await expire(hana, 'PUT');
  await take('Arrived');
  await pick(hana, 'Hana Berg');
  await expect(told(hana, 'Your last step was not saved')).toBeVisible();
  await agree(1015, 'On the way', 'OnTheWay');
  for (const step of ['Arrived', 'Started', 'Completed']) {
    await choose(1015, step);
    await agree(1015, step);
  }
});

test('a phone that lies there over night shows the next day, and its steps', async ({ open }) => {
  const { hana, card, choose, agree } = await follow(open);
  await expect(card(1015)).toBeVisible();
  const first = await hana.locator('#dateRangeString').innerText();
  await expect(card(1019)).toBeHidden();
  await expect(card(1014)).toBeVisible();
  // At midnight half a reason is typed.
  await card(1014).getByRole('button', { name: 'More' }).tap();
  await hana.locator('vx-menu-item[label="Reject Request"]:visible').tap();
  const reason = hana.getByRole('textbox', { name: /^Reason for rejection/ });
  await reason.pressSequentially('My car');
  await sleep(hana);
  await expect(reason).toHaveValue('My car');
  await hana.keyboard.press('Escape');
  await hana.getByRole('dialog', { name: 'Warning' }).getByRole('button', { name: 'Ok' }).tap();
  await expect(hana.locator('#dateRangeString')).not.toHaveText(first);
  // What is under way goes on, and what was never begun has had its day.
  await expect(card(1014)).toBeHidden();
  await expect(card(1015)).toBeVisible();
  await agree(1019, 'Assigned');

  for (const [step, stored] of [['On the way', 'OnTheWay'], ['Arrived'], ['Started'], ['Completed']] as const) {
    await choose(1019, step);
    await agree(1019, step, stored);
  }
});
