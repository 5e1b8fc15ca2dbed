import type { Locator, Page } from '@playwright/test';
import { accessibilityFaults, at, expect, signIn, test } from './fixtures.ts';

/*
 * Whatever the menus of a role offer leads to a page that stands, at every width: nothing failed, nothing cut, nothing
 * that a screen reader stumbles over. The menus themselves say where to go, so that a new entry is walked too.
 */

/** Each with the pages that no entry of a menu opens directly. */
const people = [
  ['Ada Quinn', 'an administrator', '/user/administrator/', ['reports/auditReports', 'reports/servicerequestreport']],
  ['Olga Reed', 'an administrator of pre-orders', '/user/administrator/', ['reports/preorder', 'ovel-dashboard']],
  ['Sam Holt', 'a support administrator', '/user/supportadmin/', ['dashboard']],
  ['Rita Song', 'a requester', '/user/requester/', ['createorder']],
  ['Bea Wong', 'a requester of remote bookings', '/user/requester/', []],
  ['Hana Berg', 'a health specialist', '/user/healthspecialist/', ['Availability', 'notifications', 'reminders']],
] as const;

/** Whose menus differ between tablet and phone. The other administrators have the same as the first. */
const onTablets: string[] = ['an administrator', 'a health specialist'];

/** Texts of pages that have failed, or that show what was not meant for people. */
const failed =
  /please refresh|went wrong|try again later|could not be loaded|access denied|\[object|undefined|NaN|\bnull\b/i;

/** Menu entries that open no page of the application. */
const elsewhere = /logout|sign out|help|manual|policy|terms|readme|digital services/i;

/** The ids of the menu entries that open a page: not of those that only hold others. */
async function entries(page: Page, selector: string): Promise<string[]> {
  const found = await page
    .locator(selector)
    .evaluateAll((all) =>
      all
        .filter((each) => each.id && !each.querySelector('vx-menu-item') && !each.hasAttribute('disabled'))
        .map((each) => ({ id: each.id, label: each.getAttribute('label') ?? '' })),
    );
  return found.filter(({ id, label }) => !elsewhere.test(`${id} ${label}`)).map(({ id }) => id);
}

async function look(page: Page, where: string): Promise<void> {
  await expect(page.locator('vx-spinner:visible'), where).toHaveCount(0);
  expect(await page.locator('body').innerText(), where).not.toMatch(failed);
  const excess = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
  expect(excess, `${where} is wider than the window`).toBeLessThanOrEqual(0);
}

/** By the second frame a new page is drawn, and a resized one has taken its other form. */
async function isDrawn(page: Page): Promise<void> {
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));
}

async function resize(page: Page, width: number): Promise<void> {
  await page.setViewportSize({ width, height: 800 });
  await isDrawn(page);
}

/** Looks at a page of a phone, hears it, and looks at it on a tablet. */
async function lookClosely(page: Page, where: string): Promise<void> {
  await look(page, where);
  expect(await accessibilityFaults(page), where).toEqual([]);
  await resize(page, 900);
  await look(page, `${where} on a tablet`);
  await resize(page, 390);
}

for (const [name, role, area, further] of people) {
  for (const width of onTablets.includes(role) ? [1440, 900, 390] : [1440, 390]) {
    test(`every menu of ${role} leads to its page at ${width} pixels`, async ({ page }) => {
      const inspect = width === 390 ? lookClosely : look;
      const errors: string[] = [];
      page.on('pageerror', ({ message }) => errors.push(message));
      await page.setViewportSize({ width, height: 800 });
      await signIn(page, name);

      const walked: string[] = [];
      const drawer = page.locator('vx-drawer[position="left"][visible]');
      /** Presses each entry once, and before the next one those that its page brings. */
      const walk = async (selector: string, reach?: (entry: Locator, id: string) => Promise<void>): Promise<void> => {
        for (;;) {
          const next = (await entries(page, selector)).findLast((id) => !walked.includes(id));
          if (!next) return;
          walked.push(next);
          const entry = page.locator(`${selector}[id="${next}"]`);
          await reach?.(entry, next);
          const before = new URL(page.url()).pathname;
          const isHere = (await entry.getAttribute('active')) !== null;
          await entry.click();
          await expect(drawer).toHaveCount(0);
          if (!isHere) await expect(page, `${next} leads nowhere`).not.toHaveURL(at(before));
          await isDrawn(page);
          await inspect(page, next);
        }
      };
      await walk('vx-tab-item');
      if (width <= 1024) {
        const icon = page.locator('[role="banner"] > vx-icon[slot="left"]');
        await walk('vx-drawer[position="left"] vx-menu-item', async (entry, id) => {
          // Some pages have an arrow back in the place of the menu.
          if ((await icon.getAttribute('icon')) !== 'menu') await icon.click();
          await icon.and(page.locator('[icon="menu"]')).click();
          await expect(drawer).toBeVisible();
          if (!(await entry.isVisible()))
            await drawer.locator('vx-menu-item', { has: page.locator(`[id="${id}"]`) }).click();
        });
      }
      expect(walked).not.toEqual([]);
      for (const address of further) {
        await page.goto(area + address, { waitUntil: 'networkidle' });
        await inspect(page, address);
      }
      expect(errors).toEqual([]);
    });
  }
}
