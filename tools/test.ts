import { globSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join, relative } from 'node:path';
import { build } from './build.ts';
import { chromium } from './chromium.ts';
import { type Outcome, root, run } from './run.ts';
import type { UnitReport } from './unit-report.ts';

/*
 * npm test                     everything
 * npm test -- src/kit/button   the tests below one folder, or in one file; other files may be unfinished
 */

interface Result {
  name: string;
  passed: number;
  failed: number;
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

/** Counts the tests of a report; a run that broke off counts as one failure more. */
function counted(name: string, outcome: Outcome, passed: number, failed: number): Result {
  const broken = outcome.code !== 0 && failed === 0 ? 1 : 0;
  return { name, passed, failed: failed + broken, output: outcome.output };
}

function check(name: string, outcome: Outcome): Result {
  return { name, passed: outcome.code === 0 ? 1 : 0, failed: outcome.code === 0 ? 0 : 1, output: outcome.output };
}

function report<T>(file: string): T | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as T;
  } catch {
    return undefined;
  }
}

async function types(): Promise<Result> {
  return check('types', await run('node_modules/typescript/bin/tsc', ['-p', 'tsconfig.node.json']));
}

async function lint(): Promise<Result> {
  const where = folders.length ? folders : ['.'];
  return check(
    'lint',
    await run('node_modules/eslint/bin/eslint.js', ['--max-warnings=0', '--no-warn-ignored', ...where]),
  );
}

async function backendTests(files: string[]): Promise<Result> {
  const outcome = await run('tools/node-tests.mjs', files);
  const numbers = /^(\d+) passed, (\d+) failed$/m.exec(outcome.output);
  return counted('backend', outcome, Number(numbers?.[1] ?? 0), Number(numbers?.[2] ?? 0));
}

async function unitTests(files: string[]): Promise<Result> {
  const file = join(reports, 'unit.json');
  const args = [
    'test',
    'orvanta',
    '--no-watch',
    '--no-progress',
    '--reporters=minimal',
    '--reporters=tools/unit-report.ts',
  ];
  if (folders.length) {
    // Only these files and what they import are compiled, so that work in progress elsewhere does no harm.
    const config = join(reports, 'tsconfig.json');
    const up = relative(reports, root);
    writeFileSync(
      config,
      JSON.stringify({ extends: `${up}/tsconfig.spec.json`, files: files.map((spec) => `${up}/${spec}`), include: [] }),
    );
    args.push(`--ts-config=${relative(root, config)}`, ...files.map((spec) => `--include=${relative('src', spec)}`));
  }
  const outcome = await run('node_modules/@angular/cli/bin/ng.js', args, { env: { ...env, UNIT_REPORT: file } });
  const result = report<UnitReport>(file);
  return counted('unit', outcome, result?.passed ?? 0, result?.failed ?? 0);
}

async function journeys(files: string[]): Promise<Result> {
  const file = join(reports, 'journeys.json');
  const outcome = await run(
    'node_modules/@playwright/test/cli.js',
    ['test', '-c', 'journeys', '--reporter=dot,json', ...files],
    {
      env: { ...env, PLAYWRIGHT_JSON_OUTPUT_FILE: file },
    },
  );
  const result = report<{ stats: { expected: number; unexpected: number } }>(file);
  const { expected = 0, unexpected = 0 } = result?.stats ?? {};
  return counted('journeys', outcome, expected, unexpected);
}

const results: Result[] = [];

/** Runs a part, and tells of it as soon as it has ended; of those that pass only the numbers. */
async function tell(part: () => Promise<Result>): Promise<void> {
  const result = await part();
  const { name, passed, failed, output } = result;
  if (failed) console.log(`\n── ${name} ──\n${output.trim()}\n`);
  console.log(`${name}: ${passed} passed, ${failed} failed`);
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

for (const folder of folders) {
  if (!statSync(join(root, folder), { throwIfNoEntry: false })) {
    console.error(`There is no ${folder}.`);
    process.exit(1);
  }
}
mkdirSync(reports, { recursive: true });

const unit = below('src/**/*.spec.ts');
const backend = below('{backend,tools}/**/*.test.ts');
const whole = below('journeys/**/*.spec.ts');

const buildApplication = async (): Promise<Result> => check('build', await build());

await runAll([
  ...(unit.length ? [() => unitTests(unit)] : []),
  ...(whole.length ? [buildApplication] : []),
  lint,
  ...(folders.length ? [] : [types]),
  ...(backend.length ? [() => backendTests(backend)] : []),
]);
// They take all processors.
if (whole.length && !results.some(({ name, failed }) => name === 'build' && failed)) await tell(() => journeys(whole));

rmSync(reports, { recursive: true, force: true });

const sum = (key: 'passed' | 'failed'): number => results.reduce((total, result) => total + result[key], 0);
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`);
process.exit(sum('failed') || !sum('passed') ? 1 : 0);
