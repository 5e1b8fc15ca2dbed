import type { Page, Request } from '@playwright/test';
import type { ServiceRequestListResult } from '../src/core/records/service-requests.ts';
import {
  accessibilityFaults,
  expect,
  expire,
  hold,
  inDays,
  signIn,
  signInByHand,
  signOut,
  start,
  test,
} from './fixtures.ts';
import { choose, enterTime, sleep } from './steps.ts';

const availability = '/user/healthspecialist/Availability';
const masterCalendar = '/user/administrator/manageprocess/manageusers/viewmastercalendar';

test.use({ timezoneId: 'Europe/Berlin' });

const nextWednesday = inDays((10 - start.getUTCDay()) % 7 || 7);

/** Moves an open request of a list that was asked for, as its details would. */
async function moveRequest(page: Page, list: Request, number: string, startDate: string): Promise<void> {
  const { authorization = '', 'vendor-id': organization = '' } = list.headers();
  const headers = { authorization, 'vendor-id': organization };
  const { data } = (await (await page.request.get(list.url(), { headers })).json()) as ServiceRequestListResult;
  const request = data.serviceRequestList.find((each) => each.customUniqueRequestId === number)!;
  const address = `${new URL(list.url()).pathname}/${request.id}/${request.requesterId}`;
  const patch = [{ op: 'replace', path: '/startDate', value: startDate }];
  const answer = await page.request.patch(address, { headers, data: patch });
  expect(answer.status()).toBe(200);
}

test('who takes an afternoon off is not offered for it', async ({ join, page }) => {
  const hugo = await join('Hugo Marsh', availability);
  await hugo.getByRole('tab', { name: 'Specific day' }).click();
  await choose(hugo, nextWednesday);
  await expect(hugo.getByText(/, \d+ chosen$/)).toBeVisible();
  const end = hugo.locator('vx-timepicker[label="End Time"]');
  await expect(end).toHaveCount(1);
  await enterTime(end, '12', 'PM');
  await hugo.getByRole('button', { name: 'Update' }).click();
  await expect(hugo.getByText('Availability updated successfully')).toBeVisible();

  const reading = page.waitForRequest(/\/serviceRequest\?/);
  await signIn(page, 'Ada Quinn');
  const list = await reading;
  const dialog = page.locator('#assignModal');
  for (const [hour, count] of [
    ['08', 1],
    ['15', 0],
  ] as const) {
    await moveRequest(page, list, '1005', `${nextWednesday.toISOString().slice(0, 10)}T${hour}:00:00.000Z`);
    await page.reload();
    await page.locator('vx-table-row').filter({ hasText: '1005' }).click();
    await page.locator('#assignButton').click();
    await expect(dialog.getByText(/Available Health Specialists\(\d+\)/)).toBeVisible();
    await expect(dialog.getByText('Hugo Marsh')).toHaveCount(count);
  }
});

test('the master calendar shows the gap at noon', async ({ page }) => {
  await signIn(page, 'Ada Quinn', masterCalendar);
  await page.getByRole('combobox', { name: 'Search by name or Email ID' }).fill('hana.berg@example.org');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await choose(page, nextWednesday);
  await expect(page.getByRole('img', { name: 'Available, 08:00-12:00' })).toBeVisible();
  await expect(page.getByRole('img', { name: 'Available, 13:00-18:00' })).toBeVisible();
  await expect(page.getByRole('img', { name: /^Available/ })).toHaveCount(2);
  expect(await accessibilityFaults(page)).toEqual([]);
});

test('the master calendar keeps its people and their day until the sign-out, for each organization', async ({
  page,
}) => {
  const address = masterCalendar.replace('administrator', 'supportadmin');
  await signIn(page, 'Sam Holt', address);
  const search = page.getByRole('combobox', { name: 'Search by name or Email ID' });
  for (const person of ['hana.berg@example.org', 'hugo.marsh@example.org']) {
    await search.fill(person);
    await page.getByRole('button', { name: 'Add', exact: true }).click();
  }
  await page.getByRole('group', { name: 'Hugo Marsh' }).getByRole('textbox', { name: 'Position' }).fill('1');
  await choose(page, nextWednesday);
  const columns = page.locator('app-calendar-view section');
  const day = nextWednesday.toLocaleDateString('en-US', { dateStyle: 'medium', timeZone: 'UTC' });
  const isKept = async () => {
    await expect(columns).toContainText(['Hugo Marsh', 'Hana Berg']);
    await expect(columns.first()).toContainText(day);
  };
  await isKept();
  await page.getByRole('tab', { name: 'Service Requests' }).click();
  await expect(columns).toHaveCount(0);
  await page.goBack();
  await isKept();

  const change = async (name: string) => {
    await page.locator('#vendor-dropdown').click();
    await page.getByRole('option', { name }).click();
    await page.waitForURL(/serviceRequest/);
    await page.goto(address);
  };
  await change('Southbank');
  await expect(page.getByText('No health specialist selected.')).toBeVisible();
  await change('Northfield');
  await isKept();

  await signOut(page);
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('hana.berg');
});

test('a week that cuts into accepted appointments is refused, and the entries stay', async ({ page }) => {
  await signIn(page, 'Jonas Frey', availability);
  await page.getByRole('tab', { name: 'Specific day' }).click();
  // The day of request 1012.
  await choose(page, inDays(4));
  await expect(page.getByText(/, \d+ chosen$/)).toBeVisible();
  // As a phone does that has dropped the page.
  await page.reload();
  const isAvailable = page.getByRole('switch', { name: 'I am available' });
  await isAvailable.press('Space');
  const update = page.getByRole('button', { name: 'Update' });
  await update.press('Enter');
  await expect(page.getByText(/^A service request is already assigned to you/)).toBeVisible();
  await expect(page.getByText(/^\d\d-\d\d-\d{4} \d\d:\d\d [AP]M to \d\d-\d\d-\d{4} \d\d:\d\d [AP]M$/)).toBeVisible();
  await expect(isAvailable).not.toBeChecked();
  await expect(update).toBeFocused();

  // On a phone a dialog says so.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.locator('#update-button').click();
  const dialog = page.getByRole('dialog', { name: 'Error' });
  await expect(dialog).toContainText('You cannot change your availability for this slot, but you can extend it.');
  await dialog.getByRole('button', { name: 'Ok' }).click();
  await expect(dialog).toBeHidden();
  await expect(isAvailable).not.toBeChecked();
  expect(await accessibilityFaults(page)).toEqual([]);

  // Whoever has left the page by then is told, too.
  const refuse = await hold(page, '**/availability/api/WeekWiseConfiguration');
  await page.locator('#update-button').click();
  await page.locator('#back-button').click();
  await expect(page).toHaveURL('/user/healthspecialist/dashboard');
  refuse();
  await expect(page.getByText(/^A service request is already assigned to you/)).toBeVisible();
});

/** Opens next week, in which Saturday is off. */
async function openNextWeek(page: Page) {
  await signIn(page, 'Hana Berg', availability);
  return chooseNextWeek(page);
}

async function chooseNextWeek(page: Page) {
  const week = page.locator('#selectedWeekRange');
  await expect(week).toHaveAttribute('value', /\d/);
  const current = await week.getAttribute('value');
  await choose(page, inDays(7));
  await expect(week).not.toHaveAttribute('value', current!);
  const saturday = page.getByRole('group', { name: 'Saturday' });
  return { week, saturday, update: page.getByRole('button', { name: 'Update' }) };
}

test('the chosen week shows again after a sign-in that had run out, also after a stronger one', async ({ page }) => {
  await signInByHand(page, 'Vera Blum');
  await page.goto(availability);
  const { week } = await chooseNextWeek(page);
  const chosen = await week.getAttribute('value');
  await page.clock.fastForward('10:00');
  await expire(page);
  await page.clock.fastForward('00:30');
  await page.getByRole('button', { name: 'Yes, it is me' }).click();
  await expect(week).toHaveAttribute('value', chosen!);
});

test('a week can be stored once its times are right', async ({ page }) => {
  const { saturday, update } = await openNextWeek(page);
  const friday = page.getByRole('group', { name: 'Friday' });
  await expect(friday.locator('vx-timepicker')).toHaveCount(4);
  await expect(update).toBeEnabled();
  expect(await accessibilityFaults(page)).toEqual([]);

  await saturday.getByRole('switch').click();
  await expect(update).toBeDisabled();
  await enterTime(saturday.locator('vx-timepicker').first(), '09', 'AM');
  await page.keyboard.press('Tab');
  await expect(saturday.getByText('This is a mandatory field')).toHaveCount(0);
  await saturday.getByRole('switch').focus();
  await expect(saturday.getByText('This is a mandatory field')).toBeVisible();
  await enterTime(saturday.locator('vx-timepicker').last(), '08', 'AM');
  await expect(saturday.getByText('Start time must be less than end time')).toBeVisible();

  // The button of a phone leads there. Sent as it is, the day would be off.
  await page.setViewportSize({ width: 390, height: 844 });
  const send = page.locator('#update-button');
  await send.click();
  await expect(saturday.locator('vx-timepicker').first()).toBeFocused();
  await enterTime(saturday.locator('vx-timepicker').last(), '11', 'AM');
  await send.click();
  await expect(page.getByText('Availability updated successfully')).toBeVisible();
});

test('nothing entered is lost unasked, not by other weeks, failures or the way out', async ({ page }) => {
  const { week, saturday, update } = await openNextWeek(page);
  const chosen = await week.getAttribute('value');
  await saturday.getByRole('switch').click();
  await enterTime(saturday.locator('vx-timepicker').first(), '09', 'AM');
  await enterTime(saturday.locator('vx-timepicker').last(), '11', 'AM');
  await expect(update).toBeEnabled();

  // The other months are read while the week is being edited, and one of them cannot be.
  const months = '**/availability/api/HealthSpecialist/*';
  await page.route(months, (route) => route.fulfill({ status: 500, json: { errorMessage: 'Please wait a moment' } }));
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Please wait a moment')).toBeVisible();
  await page.unroute(months);
  await page.getByRole('button', { name: 'Previous' }).click();
  await expect(page.getByRole('gridcell', { selected: true })).toHaveCount(7);

  const question = page.getByRole('dialog', { name: 'Warning' });
  const steps = [
    () => choose(page, inDays(14)),
    () => page.getByRole('tab', { name: 'Specific day' }).click(),
    () => page.getByRole('tab', { name: 'Dashboard' }).click(),
  ];
  for (const step of steps) {
    await step();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await expect(question).toBeHidden();
    await expect(page.getByRole('tab', { name: 'Weekly hours' })).toHaveAttribute('aria-selected', 'true');
    await expect(week).toHaveAttribute('value', chosen!);
  }

  // However often it is pressed, one week is sent.
  const saved: unknown[] = [];
  await page.route('**/availability/api/WeekWiseConfiguration', async (route) => {
    saved.push(route.request().postDataJSON());
    await route.continue();
  });
  await update.dblclick();
  await expect(page.getByText('Availability updated successfully')).toBeVisible();
  expect(saved).toHaveLength(1);
  await choose(page, inDays(14));
  await expect(week).not.toHaveAttribute('value', chosen!);
  await choose(page, inDays(7));
  await expect(saturday.locator('vx-timepicker').first()).toHaveAttribute('val', '09:00:AM');
});

test('a time that is added just above the line with "Update" is in sight', async ({ page }) => {
  await page.setViewportSize({ width: 1366, height: 700 });
  await openNextWeek(page);
  const friday = page.getByRole('group', { name: 'Friday' });
  await expect(friday.locator('vx-timepicker')).toHaveCount(4);
  const add = friday.getByRole('button', { name: 'Add time' });
  const foot = (await page.locator('app-record-foot').boundingBox())!;
  await add.evaluate((button, top) => {
    const page = button.closest('.main')!;
    page.scrollTop += button.getBoundingClientRect().bottom - top;
  }, foot.y);
  await add.click();
  const added = friday.locator('vx-timepicker').nth(4);
  await expect(added).toBeFocused();
  const { y, height } = (await added.boundingBox())!;
  expect(y + height).toBeLessThanOrEqual(foot.y);
});

test('left open overnight, the page goes on to the new day, but never loses what was entered', async ({ page }) => {
  await signIn(page, 'Hana Berg', availability);
  await page.getByRole('tab', { name: 'Specific day' }).click();
  const day = page.locator('#selectedDayRange');
  const today = () => page.evaluate(() => new Date().toLocaleDateString('en-US', { dateStyle: 'short' }));
  const shown = async () =>
    new Date((await day.getAttribute('value'))!).toLocaleDateString('en-US', { dateStyle: 'short' });
  await expect(day).toBeVisible();
  await sleep(page);
  await expect.poll(shown).toBe(await today());

  const isAvailable = page.getByRole('switch', { name: 'I am available' });
  const entered = [await shown(), !(await isAvailable.isChecked())];
  await isAvailable.click();
  await sleep(page);
  await expect(isAvailable).toBeDisabled();
  expect([await shown(), await isAvailable.isChecked()]).toEqual(entered);
  await page.getByRole('tab', { name: 'Weekly hours' }).click();
  await page.getByRole('dialog', { name: 'Warning' }).getByRole('button', { name: 'Ok' }).click();
  await page.getByRole('tab', { name: 'Specific day' }).click();
  await expect.poll(shown).toBe(await today());
});

test('a week that could not be read cannot be overwritten', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const weeks = '**/availability/api/WeekWiseConfiguration/*';
  const update = page.locator('#update-button');
  await page.route(weeks, (route) => route.fulfill({ status: 500 }));
  await signIn(page, 'Hugo Marsh', availability);
  await expect(page.getByText(/^Your hours could not be loaded/)).toBeVisible();
  await expect(update).toBeDisabled();

  await page.unroute(weeks);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(update).toBeEnabled();
  await page.route(weeks, (route) => route.fulfill({ status: 500 }));
  await page.getByRole('button', { name: 'Next' }).click();
  const last = page.locator('app-calendar .days button').nth(28);
  await last.click();
  await expect(page.getByText(/^Your hours could not be loaded/)).toBeVisible();
  await expect(update).toBeDisabled();
  await page.unroute(weeks);
  await last.click();
  await expect(page.locator('#selectedWeekRange')).toBeVisible();
  await expect(update).toBeEnabled();
});
