import type { Locator, Page } from '@playwright/test';
import { expect, inDays, signIn, start, test } from './fixtures.ts';

const sizes = { wide: [1440, 900], tablet: [900, 1100], phone: [390, 844] } as const;

async function resize(page: Page, size: keyof typeof sizes): Promise<void> {
  const [width, height] = sizes[size];
  await page.setViewportSize({ width, height });
  // The next frame draws the other layout.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))));
}

/** Picks the days from today to the end of next month. */
async function pickRange(field: Locator): Promise<void> {
  const name = start.toLocaleDateString('en-US', { weekday: 'long', month: 'long', day: 'numeric' });
  await field.click();
  await field.getByRole('gridcell', { name }).click();
  await field.getByRole('button', { name: 'Next' }).click();
  await field
    .getByRole('gridcell', { name: /\b28\b/ })
    .last()
    .click();
  await expect(field).toHaveAttribute('value', /-/);
}

async function pickProcedure(page: Page, name: string): Promise<void> {
  const search = page.locator('app-procedure input').and(page.locator(':visible'));
  await search.fill(name);
  await page.locator(`app-procedure vx-menu-item[label="${name}"]`).click();
}

async function pickTag(page: Page, name: string): Promise<void> {
  await page.locator('app-tags input').and(page.locator(':visible')).pressSequentially(name);
  await expect(page.getByRole('option', { name })).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
}

async function pickOption(field: Locator, name: RegExp): Promise<void> {
  await field.click();
  await field.getByRole('option', { name }).click();
  await field.press('Escape');
}

/** What the fields in sight hold and the marks say, each value once. */
async function said(area: Locator): Promise<string[]> {
  const values = await area
    .locator('vx-search, vx-datepicker, vx-dropdown, vx-tag')
    .evaluateAll((elements) =>
      elements
        .filter((element) => element.checkVisibility() && element.getBoundingClientRect().height)
        .map((element) =>
          element.localName === 'vx-tag'
            ? (element as HTMLElement & { label: string }).label.replace(/^[\w ]+: /, '')
            : String((element as HTMLInputElement).value ?? ''),
        ),
    );
  return [...new Set(values)].filter((value) => value && value !== 'All').sort();
}

/** How much a list shows, by its own words if it draws only a part. */
async function amount(rows: Locator): Promise<string | number> {
  return /^\d+ of \d+ rows$/.exec(await rows.first().innerText())?.[0] ?? rows.count();
}

interface List {
  who: string;
  address: string;
  /** The layout that has fields for the restrictions. */
  from?: keyof typeof sizes;
  /** Around fields and marks. */
  area: string;
  rows: string;
  /** Sets every restriction that the layout offers. */
  restrict: (page: Page) => Promise<void>;
  values: number;
}

const requestFilter = async (page: Page): Promise<void> => {
  const bar = page.locator('app-request-filter-bar');
  await pickRange(bar.locator('vx-datepicker'));
  await page.locator('#filterMenu').click();
  await pickProcedure(page, 'Imaging');
  await page.getByRole('button', { name: 'Apply' }).click();
};

/** Where specialists find requests. */
const specialistFilter: Omit<List, 'address'> = {
  who: 'Iris Wolf',
  from: 'phone',
  area: 'app-request-search, app-restrictions',
  rows: 'app-request-card',
  restrict: async (page) => {
    await page.locator('#filterId').click();
    // The press waits until the page of the filter has slid in.
    await page.locator('app-procedure vx-dropdown').click();
    await pickProcedure(page, 'Imaging');
    await page.locator('#submit-button').click();
    const answered = page.waitForResponse(/SearchReq=song/);
    await page.locator('#searchBoxEmail input').fill('song');
    await answered;
  },
  values: 2,
};

const lists: Record<string, List> = {
  'service requests': {
    who: 'Ada Quinn',
    address: '/user/administrator/serviceRequest/list',
    area: 'app-request-filter-bar',
    rows: 'app-request-pane-frame vx-table-row:not([slot])',
    restrict: async (page) => {
      await requestFilter(page);
      await page.locator('#searchBoxEmail input').fill('rita');
      await pickOption(page.locator('#status-dropdown'), /^Assigned/);
    },
    values: 4,
  },
  'pre-orders': {
    who: 'Olga Reed',
    address: '/user/administrator/preorders',
    area: 'app-ovel-preorders .filter',
    rows: 'app-preorder-form-list-view vx-table-row:not([slot]), app-preorder-form-list-view vx-card',
    restrict: async (page) => {
      await pickRange(page.locator('app-ovel-preorders vx-datepicker').first());
      await page.locator('#preorderSearch input').fill('a');
      await pickOption(page.locator('#preorderStatus'), /^Submitted/);
    },
    values: 3,
  },
  people: {
    who: 'Ada Quinn',
    address: '/user/administrator/manageprocess/manageusers',
    area: 'app-manageusers aside, app-manageusers app-restrictions',
    rows: 'app-user-list vx-table-row:not([slot]), app-user-list vx-card',
    restrict: async (page) => {
      await page.getByRole('radio', { name: 'Health Specialist' }).click();
      await pickTag(page, 'Home visit');
      await pickProcedure(page, 'Imaging');
      await page.locator('vx-search[label="Search Name or Email ID"] input').fill('a');
      await pickOption(page.locator('vx-dropdown[label="Status"]'), /^Active/);
    },
    values: 4,
  },
  'order forms': {
    who: 'Ada Quinn',
    address: '/user/administrator/manageprocess/orderforms',
    area: 'app-manageorderforms .list',
    rows: 'app-order-form-names vx-menu-item',
    restrict: async (page) => {
      await page.locator('vx-search[label="Search for form"] input').fill('a');
      await page.locator('app-manageorderforms .list').getByRole('button', { name: 'Filter' }).click();
      await pickProcedure(page, 'Imaging');
      await page.getByRole('button', { name: 'Apply' }).click();
    },
    values: 2,
  },
  'the report of service requests': {
    who: 'Ada Quinn',
    address: '/user/administrator/reports/servicerequestreport',
    area: 'app-report-filter',
    rows: 'app-reports :text-matches("^\\\\d+ of \\\\d+ rows$")',
    restrict: async (page) => {
      const day = (offset: number) => inDays(offset).toLocaleDateString('en-US', { dateStyle: 'short' });
      await page.locator('app-report-filter vx-datepicker').click();
      await page.keyboard.type(`${day(0)} - ${day(45)}`);
      await page.keyboard.press('Enter');
      await page.locator('#iconfilter').click();
      await pickProcedure(page, 'Imaging');
      await page.locator('#applyFilter').click();
      await expect(page.locator('#applyFilter')).toBeHidden();
      await page.locator('app-report-filter vx-search input').fill('rita');
      await pickOption(page.locator('#status-dropdown'), /^Requested/);
    },
    values: 4,
  },
  offers: { ...specialistFilter, address: '/user/healthspecialist/requests' },
  appointments: { ...specialistFilter, address: '/user/healthspecialist/appointments' },
};

for (const [name, { who, address, from = 'wide', area, rows, restrict, values }] of Object.entries(lists)) {
  test(`every layout says all that restricts the list of ${name}, and shows the same rows`, async ({ page }) => {
    await signIn(page, who);
    await resize(page, from);
    await page.goto(address);
    const shown = page.locator(rows);
    await restrict(page);
    await expect(shown.first()).toBeVisible();
    const filter = page.locator(area);
    await expect.poll(() => said(filter)).toHaveLength(values);
    await expect(page.locator('app-component-wrapper > vx-spinner')).toHaveCount(0);
    const wanted = await said(filter);
    // The first rounds may still see the rows of before the last restriction.
    await expect(async () => {
      const counts: (string | number)[] = [];
      for (const size of ['tablet', 'phone', 'wide', 'phone'] as const) {
        await resize(page, size);
        await expect.poll(() => said(filter), size).toEqual(wanted);
        counts.push(await amount(shown));
        const [marks, row] = await Promise.all(
          [page.locator('app-restrictions'), shown.first()].map((each) => each.boundingBox()),
        );
        if (marks)
          expect(row!.y, `the first row is apart from the marks, ${size}`).toBeGreaterThan(marks.y + marks.height);
      }
      expect(counts).toEqual(counts.map(() => counts[0]));
    }).toPass({ timeout: 60_000 });
    // A mark can be removed, and takes its restriction along.
    const marks = page.locator('app-restrictions vx-tag:not(.leaving)');
    const removed = await marks.count();
    for (let left = removed; left; left--) {
      await marks.first().getByRole('button').click();
      await expect(marks).toHaveCount(left - 1);
    }
    await resize(page, 'wide');
    await expect.poll(() => said(filter)).toHaveLength(values - removed);
  });
}
