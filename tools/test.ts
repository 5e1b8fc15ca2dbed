import { existsSync, globSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join, relative } from 'node:path';
import { build } from './build.ts';
import { chromium } from './chromium.ts';
import { type Outcome, root, run } from './run.ts';
import { countAgain, countFirst, type FallenTest, skippedTexts, type TestReport } from './test-report.ts';

/*
 * npm test                     everything
 * npm test -- src/kit/button   the tests below one folder, or in one file; other files may be unfinished
 */

interface Result {
  name: string;
  passed: number;
  failed: number;
  /** How many fell and run once more at the end. */
  again?: number;
  /** How many were skipped, and why. */
  skipped?: string[];
  output: string;
}

const folders = process.argv.slice(2).map((folder) => relative(root, join(process.cwd(), folder)).replace(/\/$/, ''));
const reports = join(root, 'test-results', String(process.pid));
const env = { CHROME_BIN: chromium(), NG_CLI_ANALYTICS: 'false' };

function below(pattern: string): string[] {
  const files = globSync(pattern, { cwd: root });
  return folders.length
    ? files.filter((file) => folders.some((folder) => file === folder || file.startsWith(`${folder}/`)))
    : files;
}

function check(name: string, outcome: Outcome): Result {
  return { name, passed: outcome.code === 0 ? 1 : 0, failed: outcome.code === 0 ? 0 : 1, output: outcome.output };
}

/** Settings for these files and what they import alone, so that work in progress elsewhere does no harm. */
function settingsFor(files: string[], base: string): string {
  const config = join(reports, base);
  const up = relative(reports, root);
  const content = { extends: `${up}/${base}`, files: files.map((file) => `${up}/${file}`), include: [] };
  writeFileSync(config, JSON.stringify(content));
  return relative(root, config);
}

async function types(files: string[]): Promise<Result> {
  const declared = globSync('tools/*.d.ts', { cwd: root });
  const config = folders.length ? settingsFor([...files, ...declared], 'tsconfig.node.json') : 'tsconfig.node.json';
  return check('types', await run('node_modules/typescript/bin/tsc', ['-p', config]));
}

async function lint(): Promise<Result> {
  const where = folders.length ? folders : ['.'];
  return check(
    'lint',
    await run('node_modules/eslint/bin/eslint.js', ['--max-warnings=0', '--no-warn-ignored', ...where]),
  );
}

/** The tests that one runner runs. Whole files run once more, so that a test falls again if its neighbours disturb it. */
interface Tests {
  name: string;
  files: string[];
  runner: string;
  args: (files: string[], again: boolean) => string[];
}

function unitArgs(files: string[], again: boolean): string[] {
  const args = [
    'test',
    'orvanta',
    '--no-watch',
    '--no-progress',
    '--reporters=minimal',
    '--reporters=tools/unit-report.ts',
  ];
  if (!folders.length && !again) return args;
  return [
    ...args,
    `--ts-config=${settingsFor(files, 'tsconfig.spec.json')}`,
    ...files.map((spec) => `--include=${relative('src', spec)}`),
  ];
}

function journeyArgs(files: string[], again: boolean): string[] {
  const args = ['test', '-c', 'journeys', '--reporter=dot,./tools/journeys-report.ts', ...files];
  // Journeys share nothing and take long: only those that fell, one by one, until one falls twice.
  return again ? [...args, '--last-failed', '--workers=1', '-x'] : args;
}

async function runTests({ name, runner, args }: Tests, files: string[], again = false) {
  const file = join(reports, `${name}.json`);
  rmSync(file, { force: true });
  const { code, output } = await run(runner, args(files, again), { env: { ...env, TEST_REPORT: file } });
  const report = existsSync(file) ? (JSON.parse(readFileSync(file, 'utf8')) as TestReport) : undefined;
  return { code, output, report };
}

const toRepeat: { tests: Tests; fallen: FallenTest[] }[] = [];
const unsteady: FallenTest[] = [];

async function runFirst(tests: Tests): Promise<Result> {
  const { code, output, report } = await runTests(tests, tests.files);
  const { again, ...count } = countFirst(code, report);
  if (again.length) toRepeat.push({ tests, fallen: again });
  return { name: tests.name, ...count, again: again.length, skipped: skippedTexts(report?.skipped ?? []), output };
}

async function runAgain(tests: Tests, fallen: FallenTest[]): Promise<Result> {
  const files = [...new Set(fallen.map(({ file }) => file))];
  const { code, output, report } = await runTests(tests, files, true);
  const count = countAgain(fallen, code, report);
  unsteady.push(...count.unsteady);
  return { name: `${tests.name}, once more`, passed: count.passed, failed: count.failed, output };
}

const results: Result[] = [];

/** Runs a part, and tells of it as soon as it has ended; of those that pass only the numbers. */
async function tell(part: () => Promise<Result>): Promise<void> {
  const result = await part();
  const { name, passed, failed, again, skipped = [], output } = result;
  if (failed || again) console.log(`\n── ${name} ──\n${output.trim()}\n`);
  const rest = again ? `${again} to run once more` : `${failed} failed`;
  console.log(`${name}: ${[`${passed} passed`, rest, ...skipped].join(', ')}`);
  results.push(result);
}

/** Runs parts side by side, as far as the processors go: each takes two at times. */
async function runAll(parts: (() => Promise<Result>)[]): Promise<void> {
  const left = [...parts];
  const work = async (): Promise<void> => {
    for (let part = left.shift(); part; part = left.shift()) await tell(part);
  };
  await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, work));
}

// Whoever ends a server that way has not failed; tests that are broken off have not passed.
process.on('SIGINT', () => process.exit(1));

for (const folder of folders) {
  if (!statSync(join(root, folder), { throwIfNoEntry: false })) {
    console.error(`There is no ${folder}.`);
    process.exit(1);
  }
}
mkdirSync(reports, { recursive: true });

const unit: Tests = {
  name: 'unit',
  files: below('src/**/*.spec.ts'),
  runner: 'node_modules/@angular/cli/bin/ng.js',
  args: unitArgs,
};
const backend: Tests = {
  name: 'backend',
  files: below('{backend,tools}/**/*.test.ts'),
  runner: 'tools/node-tests.mjs',
  args: (files) => files,
};
const journeys: Tests = {
  name: 'journeys',
  files: below('journeys/**/*.spec.ts'),
  runner: 'node_modules/@playwright/test/cli.js',
  args: journeyArgs,
};

// Types of the application are checked as it is compiled.
const onNode = below('{backend,tools,journeys}/**/*.ts');

const buildApplication = async (): Promise<Result> => check('build', await build());

await runAll([
  ...(unit.files.length ? [() => runFirst(unit)] : []),
  ...(journeys.files.length ? [buildApplication] : []),
  lint,
  ...(onNode.length ? [() => types(onNode)] : []),
  ...(backend.files.length ? [() => runFirst(backend)] : []),
]);
// They take all processors.
if (journeys.files.length && !results.some(({ name, failed }) => name === 'build' && failed)) {
  await tell(() => runFirst(journeys));
}
for (const { tests, fallen } of toRepeat) await tell(() => runAgain(tests, fallen));

rmSync(reports, { recursive: true, force: true });

if (unsteady.length) {
  console.log('\nUnsteady: these fell and passed when they ran once more.');
  for (const { test, error } of unsteady) console.log(`\n  ${test}\n${error.trim().replace(/^(?=.)/gm, '    ')}`);
}
const sum = (key: 'passed' | 'failed'): number => results.reduce((total, result) => total + result[key], 0);
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`);
process.exit(sum('failed') || !sum('passed') ? 1 : 0);
