import type { FullConfig, Reporter, Suite } from '@playwright/test/reporter';

/** Says why journeys were skipped. */
export default class JourneysReporter implements Reporter {
  private suite!: Suite;

  onBegin(_config: FullConfig, suite: Suite): void {
    this.suite = suite;
  }

  onEnd(): void {
    for (const { annotations, title } of this.suite.allTests()) {
      const skip = annotations.find(({ type }) => type === 'skip' || type === 'fixme');
      if (skip) console.log(`Skipped: ${skip.description || title}`);
    }
  }
}
