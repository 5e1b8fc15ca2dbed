import { writeFileSync } from 'node:fs';
import type { Reporter, SerializedError, TestModule } from 'vitest/node';

/** Says why tests were skipped, and writes the names of files with tests that fell into the one that FALLEN names. */
export default class UnitReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[], errors: readonly SerializedError[]): void {
    for (const test of modules.flatMap((module) => [...module.children.allTests('skipped')])) {
      const result = test.result();
      console.log(`Skipped: ${(result.state === 'skipped' && result.note) || test.fullName}`);
    }
    // An error outside of the tests would not show in a repetition of some files.
    if (errors.length) return;
    const fallen = modules.filter((module) => !['passed', 'skipped'].includes(module.state()));
    writeFileSync(process.env['FALLEN']!, JSON.stringify(fallen.map((module) => module.relativeModuleId)));
  }
}
