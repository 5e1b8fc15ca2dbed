import { clampNumber, finishNumber, type NumberValue, stepNumber } from './number-rules';

it.each<[NumberValue, number, 1 | -1, NumberValue, string]>([
  ['2.5', 1, 1, undefined, '3.5'],
  ['0.1', 0.2, 1, undefined, '0.3'],
  ['', 1, 1, undefined, '1'],
  [undefined, 1, -1, null, '-1'],
  ['0.6', 1, -1, 0, '0'],
  ['1', 1.001, -1, 2, '0.00'],
  ['1.50', 0.5, 1, undefined, '2.00'],
  [1.5, 1, 1, 0, '3'],
  [0.5, 1e-7, 1, undefined, '0.5000001'],
  ['-', 1, 1, undefined, '1'],
])('steps from %j by %d times %d with %j decimals', (value, step, direction, decimals, expected) => {
  expect(stepNumber(value, step, direction, decimals)).toBe(expected);
});

it.each<[string, NumberValue, NumberValue, NumberValue, NumberValue]>([
  ['11', undefined, 10, undefined, 10],
  ['11', undefined, 10, 2, '10.00'],
  ['0', 1, 10, 0, 1],
  ['5.50', 1, 10, undefined, '5.50'],
  ['5', '' as NumberValue, null, undefined, '5'],
])('holds the stepped %j between %j and %j with %j decimals', (value, min, max, decimals, expected) => {
  expect(clampNumber(value, min, max, decimals)).toBe(expected);
});

it.each<[NumberValue, NumberValue, string]>([
  ['007', undefined, '7'],
  ['1.50', undefined, '1.5'],
  ['1e3', undefined, '1000'],
  ['3', 2, '3.00'],
  ['0.125', 2, '0.13'],
  ['2.5', 0, '3'],
  ['1.005', 2, '1.00'],
  ['abc', 2, 'abc'],
  ['1.2.3', undefined, '1.2.3'],
  ['0x10', undefined, '0x10'],
  ['', 2, ''],
])('finishes %j with %j decimals', (value, decimals, expected) => {
  expect(finishNumber(value, decimals)).toBe(expected);
});
