import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Locator, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures.ts';
import { findUser, userRows } from './steps.ts';

/*
 * Whatever opens, closes or removes something is pressed twice, as hands do that tremble or doubt: the second press never
 * reaches what the first has brought about. The presses come from the devices themselves, so that nothing repeats them.
 */

type Device = 'mouse' | 'finger' | 'Enter';
const devices: Device[] = ['mouse', 'finger', 'Enter'];
const pauses = [100, 350, 600];

type Step = [method: string, parameters: object];

const send = (client: CDPSession, [method, parameters]: Step): Promise<unknown> =>
  client.send(method as 'Input.dispatchKeyEvent', parameters as { type: 'keyDown' });

/** What a device tells the browser about one press. */
function pressOf(device: Device, x: number, y: number): Step[] {
  if (device === 'Enter') {
    const key = { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13 };
    return [
      ['Input.dispatchKeyEvent', { type: 'keyDown', text: '\r', ...key }],
      ['Input.dispatchKeyEvent', { type: 'keyUp', ...key }],
    ];
  }
  if (device === 'finger') {
    return [
      ['Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] }],
      ['Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }],
    ];
  }
  const button = { button: 'left', clickCount: 1 };
  return [
    ['Input.dispatchMouseEvent', { type: 'mousePressed', x, y, ...button }],
    // The hand trembles.
    ['Input.dispatchMouseEvent', { type: 'mouseMoved', x: x + 1, y, buttons: 1, ...button }],
    ['Input.dispatchMouseEvent', { type: 'mouseReleased', x: x + 1, y, ...button }],
  ];
}

/** Presses the first of some targets twice, and gives how many there were. */
async function pressTwice(page: Page, targets: Locator, device: Device, pause: number): Promise<number> {
  const target = targets.first();
  // What is pressed first has been read.
  await target.scrollIntoViewIfNeeded();
  await page.waitForTimeout(1000);
  // Long lists are drawn by and by.
  const count = await targets.count();
  const { x, y, width, height } = (await target.boundingBox())!;
  if (device === 'Enter') {
    await target.focus();
    await page.waitForTimeout(600);
  }
  const client = await page.context().newCDPSession(page);
  // Hands do not wait for a busy page.
  const press = (): Promise<unknown> =>
    Promise.all(pressOf(device, x + width / 2, y + height / 2).map((step) => send(client, step)));
  const first = press();
  await wait(pause);
  await Promise.all([first, press()]);
  // Whatever the second press does would be under way by now.
  await page.waitForTimeout(300);
  await client.detach();
  return count;
}

/** Presses twice whatever removes the first of many: the second press is not for the one that takes its place. */
async function removeFirst(page: Page, removers: Locator, device: Device, pause: number): Promise<void> {
  await expect(removers.nth(1)).toBeVisible();
  const count = await pressTwice(page, removers, device, pause);
  await expect(removers).toHaveCount(count - 1);
}

/** Counts the commands that leave the page. */
function commands(page: Page): string[] {
  const sent: string[] = [];
  page.on('request', (request) => {
    const address = new URL(request.url()).pathname;
    if (!['GET', 'OPTIONS'].includes(request.method()) && !/\/(register|telemetry)$/.test(address)) {
      sent.push(`${request.method()} ${address}`);
    }
  });
  return sent;
}

test.use({ hasTouch: true });

for (const device of devices) {
  test(`an administrator presses twice by ${device}, and deletes nobody and nothing`, async ({ page }) => {
    test.setTimeout(180_000);
    await signIn(page, 'Ada Quinn');
    const sent = commands(page);
    const row = page.locator('vx-table-row', { hasText: '1005' });
    const question = page.getByRole('dialog', { name: 'Delete' });
    for (const pause of pauses) {
      await row.getByRole('button', { name: 'More about 1005' }).click();
      await pressTwice(page, page.locator('#morePopover vx-menu-item[label="Delete"]'), device, pause);
      await expect(question).toContainText('1005');
      await question.getByRole('button', { name: 'Cancel' }).click();
      await expect(question).toBeHidden();
    }
    await page.goto('/user/administrator/manageprocess/manageusers');
    await page.getByRole('radio', { name: 'Health Specialist' }).click();
    await findUser(page, 'Mona Shah');
    for (const pause of pauses) {
      await pressTwice(page, page.locator(userRows).getByRole('button', { name: /delete/i }), device, pause);
      await expect(page.getByRole('dialog')).toContainText('Are you sure you want to delete Mona Shah?');
      await page.getByRole('button', { name: 'Cancel' }).click();
      await expect(page.getByRole('dialog')).toHaveCount(0);
    }
    expect(sent).toEqual([]);
  });

  test(`a specialist presses twice by ${device}, and accepts one offer`, async ({ page }) => {
    test.setTimeout(120_000);
    await page.setViewportSize({ width: 390, height: 844 });
    await signIn(page, 'Hana Berg');
    await page.getByRole('tab', { name: 'Requests' }).click();
    const accept = page.getByRole('button', { name: /^Accept/ });
    const sent = commands(page);
    for (const [index, pause] of pauses.entries()) {
      // Without the notice about the last one.
      await page.reload();
      const number = (await accept.first().getAttribute('aria-label'))!.replace('Accept ', '');
      await removeFirst(page, accept, device, pause);
      expect(sent).toHaveLength(index + 1);
      await expect(page.getByText(new RegExp(`^${number} · `))).toBeVisible();
    }
  });

  test(`a specialist presses by ${device} as a poll moves the offers, and accepts none`, async ({ page }) => {
    await signIn(page, 'Hana Berg');
    await page.getByRole('tab', { name: 'Requests' }).click();
    const accept = page.getByRole('button', { name: /^Accept/ }).first();
    const label = (await accept.getAttribute('aria-label'))!;
    const [read, pressed] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
    await page.route('**/healthspecialist/opportunities/**', async (route) => {
      const response = await route.fetch();
      const { data } = (await response.json()) as { data: object[] };
      read.resolve();
      await pressed.promise;
      // A colleague has taken the first one.
      const number = label.replace('Accept ', '');
      await route.fulfill({ response, json: { data: data.filter((each) => !JSON.stringify(each).includes(number)) } });
    });
    const sent = commands(page);
    await accept.focus();
    await page.waitForTimeout(1000);
    const { x, y, width, height } = (await accept.boundingBox())!;
    const steps = pressOf(device, x + width / 2, y + height / 2);
    const client = await page.context().newCDPSession(page);
    await page.evaluate(() => window.dispatchEvent(new Event('online')));
    await read.promise;
    // A finger is already on the offer, and clicks as it is lifted.
    if (device === 'finger') await send(client, steps.shift()!);
    pressed.resolve();
    await page.waitForFunction((gone) => !document.querySelector(`[aria-label="${gone}"]`), label);
    await Promise.all(steps.map((step) => send(client, step)));
    await page.waitForTimeout(300);
    expect(sent).toEqual([]);
  });

  test(`a specialist presses twice by ${device}, and reads the steps of an appointment before taking one`, async ({
    page,
  }) => {
    test.setTimeout(120_000);
    await page.setViewportSize({ width: 390, height: 844 });
    await signIn(page, 'Hana Berg');
    const sent = commands(page);
    const steps = page.locator('vx-menu-item[label="On the way"]:visible, vx-menu-item[label="Arrived"]:visible');
    for (const pause of pauses) {
      await pressTwice(page, page.getByRole('button', { name: 'Update' }), device, pause);
      await expect(steps.first()).toBeVisible();
      await page.keyboard.press('Escape');
      await expect(steps).toHaveCount(0);
    }
    expect(sent).toEqual([]);
  });

  if (device !== 'Enter') {
    test(`a specialist presses the switch of a day twice by ${device}, at the end of the page, and it is back`, async ({
      page,
    }) => {
      await page.setViewportSize({ width: 390, height: 844 });
      await signIn(page, 'Hana Berg');
      await page.goto('/user/healthspecialist/Availability');
      // The last day of the week is never over.
      const saturday = page.getByRole('switch', { name: 'Saturday' });
      if ((await saturday.getAttribute('aria-checked')) === 'false') await saturday.click();
      await page.mouse.move(200, 500);
      for (const pause of pauses) {
        await page.mouse.wheel(0, 5000);
        await pressTwice(page, saturday, device, pause);
        await expect(saturday).toHaveAttribute('aria-checked', 'true');
      }
    });
  }

  test(`an administrator presses twice by ${device}, and keeps typed work and whatever was not meant`, async ({
    page,
  }) => {
    test.setTimeout(240_000);
    await signIn(page, 'Ada Quinn');
    const question = page.getByRole('dialog', { name: 'Warning' });
    const note = page.getByRole('textbox', { name: 'Additional Notes' });
    await page.getByRole('button', { name: 'edit', exact: true }).click();
    await note.fill('Ring twice');
    // The keyboard reaches no other row while one is being edited.
    for (const [index, pause] of device === 'Enter' ? [] : pauses.entries()) {
      await pressTwice(page, page.locator('vx-table-row:not([slot])').nth(index * 3 + 1), device, pause);
      await expect(question).toBeVisible();
      await question.getByRole('button', { name: 'Cancel' }).click();
      await expect(question).toBeHidden();
      await expect(note).toHaveValue('Ring twice');
    }

    await page.goto('/user/administrator/manageprocess/manageusers/viewmastercalendar');
    const search = page.getByRole('combobox', { name: 'Search by name or Email ID' });
    for (const name of ['hana.berg', 'hugo.marsh', 'jonas.frey', 'mona.shah']) {
      await search.fill(`${name}@example.org`);
      await page.getByRole('button', { name: 'Add', exact: true }).click();
    }
    const columns = page.getByRole('region', { name: 'Schedules' }).getByRole('button', { name: /^Close / });
    await expect(columns).toHaveCount(4);
    for (const pause of pauses) await removeFirst(page, columns, device, pause);

    for (const pause of pauses) {
      await page.goto('/user/administrator/manageprocess/orderforms');
      await page.getByRole('option', { name: 'Urgent imaging' }).click();
      await removeFirst(
        page,
        page.locator('app-associate-users').getByRole('button', { name: /^Remove / }),
        device,
        pause,
      );
      // The sections of the form, after the one that asks first.
      const sections = page.locator('app-previeworderform').getByRole('button', { name: /^Remove (?!Ordering)/ });
      await removeFirst(page, sections, device, pause);
    }

    await page.setViewportSize({ width: 900, height: 900 });
    await page.goto('/user/administrator/notifications');
    for (const pause of pauses) {
      await removeFirst(page, page.getByRole('button', { name: /^Delete: / }), device, pause);
    }
  });

  test(`a requester presses twice by ${device}, and deletes one shift`, async ({ page }) => {
    test.setTimeout(120_000);
    await signIn(page, 'Rita Song');
    await page.getByRole('button', { name: 'Create Order' }).click();
    await page.getByRole('option', { name: 'Nursing shift' }).click();
    for (let count = 1; count < 5; count++) await page.getByRole('button', { name: 'Add a Shift' }).click();
    const bins = page.getByRole('button', { name: 'Delete this shift' });
    await expect(bins).toHaveCount(5);
    for (const pause of pauses) await removeFirst(page, bins, device, pause);
  });
}
