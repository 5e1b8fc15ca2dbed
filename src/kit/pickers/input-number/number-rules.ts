/** What a number field holds: a number, its text with a point, or nothing. */
export type NumberValue = number | string | null | undefined;

const decimal = /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i;

const european = new Intl.NumberFormat().format(120.94) === '120,94';

/** The decimal separator of this device: a comma or a point. */
export function detectDecimalSeparator(): ',' | '.' {
  return european ? ',' : '.';
}

/** Whether a limit or a number of decimals is given at all; a bare attribute and a cleared property give none. */
export function isGiven(value: unknown): value is number {
  return value != null && value !== '' && !Number.isNaN(Number(value));
}

/** The number that a value stands for; nothing and half-typed text count as 0. */
function numberOf(value: NumberValue): number {
  return decimal.test(String(value ?? '')) ? Number(value) : 0;
}

function fractionDigits(value: NumberValue): number {
  const [, digits = '', exponent = '0'] = /(?:\.(\d*))?(?:e([+-]?\d+))?\s*$/i.exec(String(value ?? '')) ?? [];
  return Math.max(0, digits.length - Number(exponent));
}

function rounded(value: number, digits: number): string {
  return value.toFixed(Math.min(digits, 100)).replace(/^-(?=0(\.0*)?$)/, '');
}

/** How many decimals a step leaves: the set number, or as many as value and step have. */
function precision(value: NumberValue, step: number, decimals: NumberValue): number {
  if (isGiven(decimals) && decimals >= 0) return Number(decimals);
  return Math.max(fractionDigits(value), fractionDigits(step));
}

/** The value after one step. */
export function stepNumber(value: NumberValue, step: number, direction: 1 | -1, decimals: NumberValue): string {
  return rounded(numberOf(value) + direction * Number(step), precision(value, step, decimals));
}

/** The value within its limits. An empty value counts as 0 for the lower limit, and is never above the upper one. */
export function clampNumber(
  value: NumberValue,
  min: NumberValue,
  max: NumberValue,
  decimals: NumberValue,
): NumberValue {
  const isEmpty = value == null || value === '';
  if (!isEmpty && !decimal.test(String(value))) return value;
  const bound = (limit: number): NumberValue =>
    Number(decimals) > 0 ? rounded(Number(limit), Number(decimals)) : limit;
  let held = value;
  if (!isEmpty && isGiven(max) && Number(value) > Number(max)) held = bound(max);
  if (isGiven(min) && numberOf(held) < Number(min)) held = bound(min);
  return held;
}

/** The plain text of a typed number, or nothing when it is none. */
export function finishNumber(value: NumberValue, decimals: NumberValue): string {
  const text = String(value ?? '');
  if (!decimal.test(text)) return '';
  return isGiven(decimals) && decimals >= 0 ? rounded(Number(text), Number(decimals)) : String(Number(text));
}
