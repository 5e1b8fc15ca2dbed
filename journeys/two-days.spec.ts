import type { Page } from '@playwright/test';
import type { ServiceRequest } from '../src/core/records/service-requests.ts';
import { expect, expire, pick, signIn, test } from './fixtures.ts';

const hour = 3_600_000;
const store = '/servicemanagement/api/serviceRequest/healthspecialist';
const told = (page: Page, text: string | RegExp) => page.locator('vx-notification-item').getByText(text).first();

/** Lets the hours pass until the next morning. Now and then the phone is touched: half a day without that signs out. */
async function sleep(page: Page): Promise<void> {
  const left = await page.evaluate(() => {
    const morning = new Date();
    morning.setDate(morning.getDate() + 1);
    return morning.setHours(9, 0) - Date.now();
  });
  for (let rest = left; rest > 0; rest -= 8 * hour) {
    await page.clock.fastForward(Math.min(rest, 8 * hour));
    await page.locator('#dateRangeString').tap();
  }
  await page.clock.fastForward(30_000);
}

test('two days on a phone: the specialist, the administrator and the store agree after every step', async ({
  browser,
  baseURL,
}) => {
  test.slow();
  // Late in the evening, what begins soon is an appointment of tomorrow. Further west the day is not over.
  const timezoneId = new Date().getUTCHours() < 22 ? 'UTC' : 'Etc/GMT+3';
  const phone = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    timezoneId,
  });
  const hana = await phone.newPage();
  const ada = await (await browser.newContext({ baseURL })).newPage();
  for (const page of [hana, ada]) await page.clock.install();
  await Promise.all([signIn(hana, 'Hana Berg'), signIn(ada, 'Ada Quinn')]);
  await hana.getByRole('tab', { name: 'Appointments' }).tap();
  await ada.locator('#status-dropdown').click();
  for (const name of ['Assigned', 'On The Way', 'Arrived', 'Started', 'Completed']) {
    await ada.getByRole('option', { name }).click();
  }
  await ada.keyboard.press('Escape');

  const card = (number: number) => hana.locator(`#request-${number}`);
  const choose = async (number: number, step: string): Promise<void> => {
    await card(number).getByRole('button', { name: 'Update' }).tap();
    await hana.locator(`vx-menu-item[label="${step}"]:visible`).tap();
  };
  let headers: Record<string, string> = {};
  ada.on('request', (request) => {
    const { authorization = '', 'vendor-id': vendor = '' } = request.headers();
    if (authorization) headers = { authorization, 'vendor-id': vendor };
  });
  const agree = async (number: number, status: string, stored = status): Promise<void> => {
    await expect(card(number).locator('.status')).toHaveText(status);
    await ada.clock.fastForward(30_000);
    await expect(ada.locator(`#request-${number}`)).toContainText(stored);
    const answer = await ada.request.get(`${store}/hana.berg@example.org`, { headers });
    const { data } = (await answer.json()) as { data: ServiceRequest[] };
    expect(data.find(({ id }) => id === `request-${number}`)?.status).toBe(stored);
  };

  await agree(1015, 'On the way', 'OnTheWay');
  // In a lift.
  await phone.setOffline(true);
  await choose(1015, 'Arrived');
  await expect(told(hana, /try again|connection/i)).toBeVisible();
  await agree(1015, 'On the way', 'OnTheWay');
  await phone.setOffline(false);
  await choose(1015, 'Arrived');
  await agree(1015, 'Arrived');
  // The sign-in runs out.
  await hana.clock.fastForward('10:00');
  await agree(1015, 'Arrived');
  await expire(hana);
  await choose(1015, 'Started');
  await pick(hana, 'Hana Berg');
  await expect(told(hana, 'Your last step was not saved')).toBeVisible();
  await agree(1015, 'Arrived');
  for (const step of ['Started', 'Completed']) {
    await choose(1015, step);
    await agree(1015, step);
  }

  const first = await hana.locator('#dateRangeString').innerText();
  await expect(card(1019)).toBeHidden();
  await sleep(hana);
  await expect(hana.locator('#dateRangeString')).not.toHaveText(first);
  await expect(card(1015)).toBeHidden();
  await agree(1019, 'Assigned');

  for (const [step, stored] of [['On the way', 'OnTheWay'], ['Arrived'], ['Started'], ['Completed']] as const) {
    await choose(1019, step);
    await agree(1019, step, stored);
  }
});
