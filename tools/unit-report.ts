import { stripVTControlCharacters } from 'node:util';
import type { Reporter, SerializedError, TestModule } from 'vitest/node';
import { writeReport } from './test-report.ts';

export default class UnitReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[], errors: readonly SerializedError[]): void {
    const tests = modules.flatMap((module) =>
      [...module.children.allTests()].map((test) => ({
        file: module.relativeModuleId,
        test: `${module.relativeModuleId} > ${test.fullName}`,
        result: test.result(),
      })),
    );
    const groups = modules.flatMap((module) => [module, ...module.children.allSuites()]);
    writeReport({
      passed: tests.filter(({ result }) => result.state === 'passed').map(({ test }) => test),
      fallen: tests
        .filter(({ result }) => result.state === 'failed')
        .map(({ file, test, result }) => ({
          file,
          test,
          error: stripVTControlCharacters(result.errors?.map(({ message }) => message).join('\n') ?? ''),
        })),
      skipped: tests.flatMap(({ result }) => (result.state === 'skipped' ? [result.note ?? ''] : [])),
      broken:
        errors.length > 0 ||
        groups.some((group) => group.errors().length || ['queued', 'pending'].includes(group.state())) ||
        tests.some(({ result }) => result.state === 'pending'),
    });
  }
}
