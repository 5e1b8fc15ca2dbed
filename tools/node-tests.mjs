// Runs tests of Node.js.
import { relative, resolve } from 'node:path';
import { run } from 'node:test';
import { writeReport } from './test-report.ts';

const report = { passed: [], fallen: [], skipped: [], broken: false };
/** What each file has written, to be shown if one of its tests fails. */
const written = new Map();
const failedFiles = new Set();
const stream = run({
  // Failures name files by their whole path, and what is written by the one given here.
  files: process.argv.slice(2).map((file) => resolve(file)),
  concurrency: true,
  execArgv: ['--disable-warning=ExperimentalWarning'],
});
const test = ({ name, file }) => `${relative('', file)} > ${name}`;
stream.on('test:pass', (event) => {
  // A file stands in the place of a test where it has run none.
  if (event.name === event.file) {
    report.broken = true;
    console.log(`✖ ${event.file} has run no test`);
  } else if (event.details.type !== 'suite') {
    if (event.skip === undefined) report.passed.push(test(event));
    // Without a reason it is `true`.
    else report.skipped.push(typeof event.skip === 'string' ? event.skip : '');
  }
});
stream.on('test:fail', (event) => {
  const { name, file, details } = event;
  if (details.error?.failureType === 'subtestsFailed') return;
  failedFiles.add(file);
  const error = details.error?.cause ?? details.error;
  console.log(`✖ ${name} (${file})\n${error?.stack ?? error}`);
  if (details.type === 'suite' || name === file) report.broken = true;
  else report.fallen.push({ file: relative('', file), test: test(event), error: String(error?.message ?? error) });
});
stream.on('test:stderr', ({ file, message }) => written.set(file, (written.get(file) ?? '') + message));
stream.on('end', () => {
  for (const file of failedFiles) process.stdout.write(written.get(file) ?? '');
  writeReport(report);
  process.exitCode = report.broken || report.fallen.length ? 1 : 0;
});
stream.resume();
