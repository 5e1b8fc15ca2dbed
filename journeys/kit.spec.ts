import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page, test as base } from '@playwright/test';
import { build } from '../tools/build.ts';
import { openCatalogue } from '../tools/catalogue.ts';

const test = base.extend<{ catalogue: Page }, { built: void }>({
  built: [
    async ({}, use) => {
      const { code, output } = await build('kit');
      expect(code, output).toBe(0);
      await use();
    },
    { scope: 'worker', timeout: 180_000 },
  ],
  catalogue: async ({ page, built: _built }, use) => {
    await openCatalogue(page);
    await use(page);
  },
});

test.describe.configure({ mode: 'default' });

/** The application shows every screen at scale s. */
async function keepUsualScale(page: Page): Promise<void> {
  await page.evaluate(() => {
    for (const section of document.querySelectorAll('section:not([vx-scale="s"])')) section.remove();
  });
}

test('the elements of the kit have nothing that axe objects to', async ({ catalogue: page }) => {
  const { violations } = await new AxeBuilder({ page }).analyze();
  expect(violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n  ')}`)).toEqual([]);
});

test('the keyboard reaches everything that can be pressed, chosen or filled in', async ({ catalogue: page }) => {
  await keepUsualScale(page);
  const reached = await page.evaluateHandle(() => new Set<Element>());
  /** Presses Tab and notes which elements have the focus then, from the page down to the innermost one. */
  const moveOn = async (): Promise<boolean> => {
    await page.keyboard.press('Tab');
    return page.evaluate((focused) => {
      let element = document.activeElement;
      const isInPage = element !== document.body;
      while (isInPage && element) {
        focused.add(element);
        element = element.shadowRoot?.activeElement ?? null;
      }
      return isInPage;
    }, reached);
  };
  let presses = 0;
  while (await moveOn()) expect((presses += 1)).toBeLessThan(1000);

  const missed = await page.evaluate((focused) => {
    const single = '[role=button], [role=link], [role=checkbox], [role=switch], a[href], button, input, textarea';
    // Tab reaches one of these, the arrow keys the others beside it.
    const grouped = '[role=radio], [role=tab], [role=menuitem], [role=option], [role=treeitem]';
    const blocked = ':is([disabled], [aria-disabled=true], [aria-hidden=true], [readonly], [inert])';
    const result: string[] = [];
    const search = (tree: Document | ShadowRoot): void => {
      for (const element of tree.querySelectorAll('*')) {
        if (element.closest(blocked) || !element.checkVisibility({ visibilityProperty: true })) continue;
        // For the pointer alone: a key of the element around it does the same.
        if (tree instanceof ShadowRoot && element.getAttribute('tabindex') === '-1') continue;
        const isGrouped = element.matches(grouped);
        const candidates = isGrouped ? [...(element.parentNode?.children ?? [])] : [element];
        // Some elements keep the focus themselves and pass keys on to a part of theirs.
        if (tree instanceof ShadowRoot) candidates.push(tree.host);
        // The arrow keys lead from an entry to those below it.
        const above = tree instanceof ShadowRoot && tree.host.parentElement?.closest(tree.host.localName);
        if (above) candidates.push(above);
        if ((isGrouped || element.matches(single)) && !candidates.some((candidate) => focused.has(candidate))) {
          result.push(element.outerHTML.slice(0, 200));
        }
        if (element.shadowRoot) search(element.shadowRoot);
      }
    };
    search(document);
    return result;
  }, reached);
  expect(missed).toEqual([]);
});

test('nothing is cut off on a phone', async ({ catalogue: page }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await keepUsualScale(page);
  const outside = await page.evaluate(() => {
    const result: string[] = [];
    /** What stands in a box that scrolls sideways can be brought into view; one scrollbar moves the rows of a table. */
    const scrolls = (element: Element): boolean => {
      for (let at: Element | null = element; at; at = at.assignedSlot ?? at.parentElement ?? hostOf(at)) {
        const canScroll = ['auto', 'scroll'].includes(getComputedStyle(at).overflowX) || at.matches('.scrollable');
        if (canScroll && at.scrollWidth > at.clientWidth) return true;
      }
      return false;
    };
    const hostOf = (element: Element): Element | null => (element.getRootNode() as Partial<ShadowRoot>).host ?? null;
    for (const section of document.querySelectorAll('section')) {
      for (const element of section.querySelectorAll('*')) {
        const { left, right, width } = element.getBoundingClientRect();
        const isOutside = width && element.checkVisibility({ visibilityProperty: true }) && (left < 0 || right > 360);
        if (isOutside && !scrolls(element)) {
          result.push(`${section.ariaLabel}: ${element.outerHTML.slice(0, 120)} from ${left} to ${right}`);
        }
      }
    }
    return result;
  });
  expect(outside).toEqual([]);
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(360);
});
