import assert from 'node:assert/strict';
import { test } from 'node:test';
import { countAgain, countFirst, skippedTexts, type TestReport } from './test-report.ts';

function report(passed: string[], fallen: string[] = [], broken = false): TestReport {
  return { passed, fallen: fallen.map((name) => ({ file: 'a', test: name, error: 'late' })), skipped: [], broken };
}

test('only tests run once more, and only when few fell', () => {
  const first = (code: number, told?: TestReport) => {
    const { passed, failed, again } = countFirst(code, told);
    return [passed, failed, again.length];
  };
  assert.deepEqual(first(0, report(['a', 'b'])), [2, 0, 0]);
  assert.deepEqual(first(1, report(['a'], ['b'])), [1, 0, 1]);
  assert.deepEqual(first(1, report(['a'], ['b'], true)), [1, 1, 0], 'an error outside of tests');
  assert.deepEqual(first(1, report(['a'], Array<string>(21).fill('b'))), [1, 21, 0], 'very many');
  assert.deepEqual(first(1, report(['a'])), [1, 1, 0], 'failed without a test that fell');
  assert.deepEqual(first(1), [0, 1, 0], 'broken off');
  assert.deepEqual(first(0, report([])), [0, 1, 0], 'no test at all');
  assert.deepEqual(first(0, { ...report([]), skipped: ['nginx is missing'] }), [0, 0, 0], 'all were skipped');
});

test('skipped tests are told with their reason', () => {
  assert.deepEqual(skippedTexts(['nginx is missing', '', 'nginx is missing']), [
    '2 skipped: nginx is missing',
    '1 skipped: no reason given',
  ]);
});

test('a repetition passes only what has passed in it', () => {
  const { fallen } = report([], ['b', 'c']);
  const again = (code: number, told?: TestReport) => {
    const { passed, failed, unsteady } = countAgain(fallen, code, told);
    return [passed, failed, unsteady.length];
  };
  assert.deepEqual(again(0, report(['a', 'b', 'c'])), [2, 0, 2]);
  assert.deepEqual(again(1, report(['b'], ['c'])), [1, 1, 1]);
  assert.deepEqual(again(1, report(['b', 'c'], ['a'])), [2, 1, 2], 'a neighbour fell');
  assert.deepEqual(again(0, report(['a'])), [0, 2, 0], 'neither ran');
  assert.deepEqual(again(1), [0, 2, 0], 'broken off');
});
