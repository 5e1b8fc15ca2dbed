// Runs tests of Node.js, and writes the names of files with tests that fell into the one that FALLEN names.
import { writeFileSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import { run } from 'node:test';
import { spec } from 'node:test/reporters';
import { places } from './places.ts';

const fallen = new Set();
// Until all have run.
process.exitCode = 1;
const stream = run({
  // Failures name files by their whole path, and what is written by the one given here.
  files: process.argv.slice(2).map((file) => resolve(file)),
  concurrency: places,
  execArgv: ['--disable-warning=ExperimentalWarning'],
});
stream.on('test:fail', ({ file, details }) => {
  fallen.add(relative('', file));
  if (details.error.signal) console.log(`✖ ${file} was ended by ${details.error.signal}`);
});
stream.on('test:pass', ({ name, file, skip }) => {
  if (skip !== undefined) console.log(`Skipped: ${typeof skip === 'string' ? skip : name}`);
  // A file stands in the place of a test where it has run none.
  if (name !== file) return;
  fallen.add(relative('', file));
  console.log(`✖ ${file} has run no test`);
});
stream.on('test:summary', ({ file, counts }) => {
  if (!file) console.log(`${counts.passed} passed`);
});
stream.on('end', () => {
  writeFileSync(process.env.FALLEN, JSON.stringify([...fallen]));
  process.exitCode = fallen.size ? 1 : 0;
});
stream.compose(spec).pipe(process.stdout);
