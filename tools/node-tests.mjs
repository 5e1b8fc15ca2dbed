// Runs tests of Node.js and closes with one line that counts them.
import { resolve } from 'node:path';
import { run } from 'node:test';

let passed = 0;
let failed = 0;
/** What each file has written, to be shown if one of its tests fails. */
const written = new Map();
const failedFiles = new Set();
const stream = run({
  // Failures name files by their whole path, and what is written by the one given here.
  files: process.argv.slice(2).map((file) => resolve(file)),
  concurrency: true,
  execArgv: ['--disable-warning=ExperimentalWarning'],
});
stream.on('test:pass', ({ details }) => {
  if (details.type !== 'suite') passed += 1;
});
stream.on('test:fail', ({ name, file, details }) => {
  if (details.type === 'suite' && details.error?.failureType === 'subtestsFailed') return;
  failed += 1;
  failedFiles.add(file);
  console.log(`✖ ${name} (${file})\n${details.error?.cause?.stack ?? details.error}`);
});
stream.on('test:stderr', ({ file, message }) => written.set(file, (written.get(file) ?? '') + message));
stream.on('end', () => {
  for (const file of failedFiles) process.stdout.write(written.get(file) ?? '');
  console.log(`${passed} passed, ${failed} failed`);
  process.exitCode = failed ? 1 : 0;
});
stream.resume();
