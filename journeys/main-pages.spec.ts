import type { ElementHandle, Page } from '@playwright/test';
import { accessibilityFaults, expect, pictureOf, signIn, test } from './fixtures.ts';

/** The main pages of each role. */
const people = [
  [
    'Ada Quinn',
    '/user/administrator/',
    ['serviceRequest/list', 'manageprocess/manageusers', 'manageprocess/orderforms', 'reports/userreports'],
  ],
  ['Olga Reed', '/user/administrator/', ['preorders']],
  ['Rita Song', '/user/requester/', ['orders', 'createorder']],
  ['Hana Berg', '/user/healthspecialist/', ['dashboard', 'requests', 'appointments', 'Availability']],
] as const;

/** Presses Tab so often, and tells what somebody would stumble over who sees or hears where it leads. */
async function walk(page: Page, presses: number): Promise<{ stops: number; faults: string[] }> {
  const faults: string[] = [];
  for (let stops = 0; stops < presses; stops++) {
    await page.keyboard.press('Tab');
    const fault = await page.evaluate(() => {
      const memory = window as { lastStop?: Element };
      const around = [document.activeElement ?? document.body];
      for (let inner; (inner = around[0]!.shadowRoot?.activeElement);) around.unshift(inner);
      const [element] = around as [Element];
      if (element === document.body) return null;
      const { lastStop } = memory;
      memory.lastStop = element;

      const texts = around.flatMap((each) => [
        each.ariaLabel,
        each.getAttribute('label'),
        each.textContent,
        each.shadowRoot?.textContent,
      ]);
      const name = texts.find((text) => text?.trim())?.trim();
      if (!name) return `${around.at(-1)!.outerHTML.slice(0, 100)} has no name`;
      const box = element.getBoundingClientRect();
      const seen = document.elementFromPoint(box.x + box.width / 2, box.y + Math.min(box.height / 2, 20));
      if (!around.some((each) => each.contains(seen) || seen?.contains(each))) return `${name} is out of sight`;
      const list = element.closest('[role="listbox"]');
      if (list && list === lastStop?.closest('[role="listbox"]')) return `${name} is a further stop in its list`;
      // It leads from line to line and from column to column, but never back to what stands before.
      const before = lastStop?.getBoundingClientRect();
      return before?.height && box.bottom <= before.top && box.right <= before.left ? `Back to ${name}` : '';
    });
    if (fault === null) return { stops, faults };
    if (fault) faults.push(fault);
  }
  return { stops: presses, faults };
}

/** Whether one sees that something is chosen: it looks otherwise when it is not. */
async function isSeenChosen(page: Page, element: ElementHandle<Element>): Promise<boolean> {
  const chosen = await pictureOf(page, element);
  await element.evaluate((each) => {
    each.removeAttribute('active');
    for (const state of ['aria-pressed', 'aria-selected']) each.setAttribute(state, 'false');
  });
  return !(await pictureOf(page, element)).equals(chosen);
}

for (const [name, area, pages] of people) {
  test(`${name} can use the main pages by keyboard alone, and with forced colours`, async ({ page }) => {
    await signIn(page, name);
    for (const address of pages) {
      await page.emulateMedia({ forcedColors: 'none' });
      await page.goto(area + address);
      const entries = page.locator('main :is(vx-table-row:not([slot]), vx-card, vx-menu-item, vx-timepicker)');
      await expect(entries.filter({ visible: true }).first()).toBeVisible();
      await expect(page.locator('vx-spinner:visible')).toHaveCount(0);
      const { stops, faults } = await walk(page, 40);
      expect(faults, address).toEqual([]);
      expect(stops, address).toBeGreaterThan(8);

      await page.emulateMedia({ forcedColors: 'active' });
      for (const kind of [
        'vx-tab-item[active]',
        'vx-table-row[active]',
        'vx-menu-item[active]',
        'button[aria-pressed="true"]',
        'button[aria-selected="true"]',
      ]) {
        const chosen = page.locator(`main ${kind}`).filter({ visible: true });
        const [first] = (await chosen.elementHandles()) as ElementHandle<Element>[];
        if (first) expect(await isSeenChosen(page, first), `${kind} on ${address}`).toBe(true);
      }
    }
  });
}

for (const [name, address] of [
  ['Ada Quinn', '/user/administrator/serviceRequest/list'],
  ['Olga Reed', '/user/administrator/preorders'],
] as const) {
  test(`${name} goes by keyboard into details that fill a phone, and back to the same row`, async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 800 });
    await signIn(page, name, address);
    const row = page.locator('main vx-table-row:not([slot])').nth(1);
    await page.locator('main vx-table-row[tabindex="0"]').focus();
    await page.keyboard.press('ArrowDown');
    await expect(row).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(page.getByRole('group', { name: /details/i })).toBeFocused();
    await expect(row).toBeHidden();
    expect(await accessibilityFaults(page)).toEqual([]);
    await page.getByRole('button', { name: 'Back' }).press('Enter');
    await expect(row).toBeFocused();
  });
}
