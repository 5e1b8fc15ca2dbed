import { writeFileSync } from 'node:fs';

export interface FallenTest {
  file: string;
  /** File and name, as in the list of those that passed. */
  test: string;
  error: string;
}

/** What `npm test` reads of a run of tests, whoever ran them. */
export interface TestReport {
  passed: string[];
  fallen: FallenTest[];
  /** Why tests were left out, one reason for each; empty where none is given. */
  skipped: string[];
  /** Something else went wrong: a file that can't be read, an error after the end of a test, a run that broke off. */
  broken: boolean;
}

export interface Count {
  passed: number;
  failed: number;
}

/** More than these fall for a reason. */
const mostUnsteady = 20;

/** Writes the report into the file that TEST_REPORT names. */
export function writeReport(report: TestReport): void {
  writeFileSync(process.env['TEST_REPORT']!, JSON.stringify(report));
}

/** A run that ran nothing, or that failed for another reason than its tests, counts as one failure more. */
function counted(code: number, passed: number, failed: number, skipped = 0): Count {
  return { passed, failed: failed || Number(code !== 0 || !(passed + skipped)) };
}

/** How many tests were skipped for each reason: "2 skipped: nginx is missing". */
export function skippedTexts(reasons: readonly string[]): string[] {
  return [...new Set(reasons)].map((reason) => {
    const count = reasons.filter((other) => other === reason).length;
    return `${count} skipped: ${reason || 'no reason given'}`;
  });
}

/** Counts a run. Tests that are to run once more count neither as passed nor as failed. */
export function countFirst(code: number, report?: TestReport): Count & { again: FallenTest[] } {
  const { passed, fallen, skipped, broken } = report ?? { passed: [], fallen: [], skipped: [], broken: true };
  if (fallen.length && fallen.length <= mostUnsteady && !broken) {
    return { passed: passed.length, failed: 0, again: fallen };
  }
  return { ...counted(code, passed.length, fallen.length, skipped.length), again: [] };
}

/** Counts the repetition of tests that fell. Those that passed now are unsteady; one that did not run has not passed. */
export function countAgain(
  fallen: readonly FallenTest[],
  code: number,
  report?: TestReport,
): Count & { unsteady: FallenTest[] } {
  const unsteady = fallen.filter(({ test }) => report?.passed.includes(test));
  return { ...counted(code, unsteady.length, fallen.length - unsteady.length), unsteady };
}
