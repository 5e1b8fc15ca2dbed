import type { Page } from '@playwright/test';

/** What two people do to one record at once. */
export interface Work {
  record: string;
  /** Who they are; the same name twice is one person on two devices. */
  people: readonly [string, string];
  /**
   * Both open the record before either of them saves it. Then come changes that fit together, which both stay, and changes
   * to the same thing, which the second person is asked about.
   */
  run: (one: Page, other: Page) => Promise<void>;
}
