import { type Browser, type Locator, type Page, test as base } from '@playwright/test';

/*
 * A journey presses faster than a person reads, and the application takes no press for what has just appeared. So
 * whatever a journey presses is pressed again until it counts, as a person would.
 */

/** Notes whether a press gets past the window, where presses are guarded; of a double click, whether either does. */
function note(): void {
  const pressed = window as unknown as { isRefused?: boolean };
  const watch = <E extends Event>(name: string, isFirst: (event: E) => boolean): void => {
    window.addEventListener(name, (event) => void (isFirst(event as E) && (pressed.isRefused = true)), true);
    document.addEventListener(name, () => (pressed.isRefused = false), true);
  };
  // The click of a finger comes late.
  watch<PointerEvent>('pointerdown', ({ pointerType }) => pointerType === 'touch');
  watch<PointerEvent>('click', ({ pointerType, detail }) => pointerType === 'mouse' && detail < 2);
  watch('keydown', () => true);
}

async function wasRefused(page: Page): Promise<boolean> {
  try {
    return await page.evaluate(() => Boolean((window as unknown as { isRefused?: boolean }).isRefused));
  } catch {
    // The press has led to another page, or has closed this one.
    return false;
  }
}

type Pressing = Record<string, (...args: unknown[]) => Promise<void>>;

function pressAgain<T extends object>(target: T, names: (keyof T & string)[], pageOf: (on: T) => Page): void {
  const methods = target as Pressing;
  for (const name of names) {
    const once = methods[name]!;
    methods[name] = async function (this: T, ...args): Promise<void> {
      const page = pageOf(this);
      await once.apply(this, args);
      while (await wasRefused(page)) {
        await page.waitForTimeout(850);
        await once.apply(this, args);
      }
    };
  }
}

/** Lets all pages of a browser press until it counts. */
export async function pressPatiently(browser: Browser): Promise<void> {
  const open = browser.newContext.bind(browser);
  browser.newContext = async (options) => {
    const context = await open(options);
    await context.addInitScript(note);
    context.on('page', (page) => {
      pressAgain(page.keyboard, ['press'], () => page);
      pressAgain(page.touchscreen, ['tap'], () => page);
    });
    return context;
  };
  const page = await browser.newPage();
  const locator = Object.getPrototypeOf(page.locator('body')) as Locator;
  pressAgain(locator, ['click', 'dblclick', 'tap', 'press', 'check'], (on) => on.page());
  await page.close();
}

export const test = base.extend<object, { patience: void }>({
  patience: [
    async ({ browser }, use) => {
      await pressPatiently(browser);
      await use();
    },
    { scope: 'worker', auto: true },
  ],
});
