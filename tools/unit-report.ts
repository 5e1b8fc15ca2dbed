import { writeFileSync } from 'node:fs';
import type { Reporter, TestModule } from 'vitest/node';

/** What `npm test` reads of a run of the unit tests. */
export interface UnitReport {
  passed: number;
  failed: number;
}

/** Writes the report into the file that UNIT_REPORT names. */
export default class UnitReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]): void {
    const tests = modules.flatMap((module) => [...module.children.allTests()]);
    const count = (state: string) => tests.filter((test) => test.result().state === state).length;
    const report: UnitReport = { passed: count('passed'), failed: count('failed') };
    writeFileSync(process.env['UNIT_REPORT']!, JSON.stringify(report));
  }
}
