import type { Page } from '@playwright/test';
import { test } from '../fixtures.ts';

/**
 * Lets two people work on one record at once; the same name twice is one person on two devices. Both open the record before
 * either of them saves it. Then come changes that fit together, which both stay, and changes to the same thing, which the
 * second person is asked about.
 */
export function together(
  record: string,
  people: readonly [string, string],
  work: (one: Page, other: Page) => Promise<void>,
): void {
  test(`${record}: what two people do at once stays`, async ({ join }) => {
    const [one, other] = await Promise.all([join(people[0]), join(people[1])]);
    await work(one, other);
  });
}
