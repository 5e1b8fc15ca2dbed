import { writeFileSync } from 'node:fs';
import type { Reporter, TestModule } from 'vitest/node';

/** What `npm test` reads of a run of the unit tests. */
export interface UnitReport {
  passed: number;
  failed: number;
  /** The names of the tests that passed only when they were run again. */
  retried: string[];
}

/** Writes the report into the file that UNIT_REPORT names. */
export default class UnitReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]): void {
    const tests = modules.flatMap((module) => [...module.children.allTests()]);
    const passed = tests.filter((test) => test.result().state === 'passed');
    const report: UnitReport = {
      passed: passed.length,
      failed: tests.filter((test) => test.result().state === 'failed').length,
      retried: passed.filter((test) => test.diagnostic()?.retryCount).map(({ fullName }) => fullName),
    };
    writeFileSync(process.env['UNIT_REPORT']!, JSON.stringify(report));
  }
}
