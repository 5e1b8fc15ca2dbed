import { join } from 'node:path';
import { stripVTControlCharacters } from 'node:util';
import type { FullConfig, FullResult, Reporter, Suite, TestCase } from '@playwright/test/reporter';
import { writeReport } from './test-report.ts';

export default class JourneysReporter implements Reporter {
  private tests: TestCase[] = [];
  private broken = false;

  onBegin(_config: FullConfig, suite: Suite): void {
    this.tests = suite.allTests();
  }

  onError(): void {
    this.broken = true;
  }

  onEnd({ status }: FullResult): void {
    const tests = this.tests.map((test) => {
      // The first two titles are those of the whole and of the browser. The file is the one that runs the test: another
      // one may declare it.
      const [, , spec = '', ...titles] = test.titlePath();
      const file = join('journeys', spec);
      const name = [file, ...titles].join(' > ');
      // A failure before the first test of a group keeps the others from running.
      const kept = test.outcome() === 'skipped' && test.expectedStatus !== 'skipped';
      const errors = test.results.flatMap((result) => result.errors.map(({ message }) => message ?? ''));
      const skip = test.annotations.find(({ type }) => type === 'skip' || type === 'fixme');
      return {
        file,
        test: name,
        state: kept ? 'unexpected' : test.outcome(),
        error: errors.join('\n'),
        reason: skip?.description ?? '',
      };
    });
    writeReport({
      passed: tests.filter(({ state }) => state === 'expected').map(({ test }) => test),
      fallen: tests
        .filter(({ state }) => state === 'unexpected')
        .map(({ file, test, error }) => ({ file, test, error: stripVTControlCharacters(error) || 'It did not run' })),
      skipped: tests.filter(({ state }) => state === 'skipped').map(({ reason }) => reason),
      broken: this.broken || !['passed', 'failed'].includes(status),
    });
  }

  printsToStdio(): boolean {
    return false;
  }
}
