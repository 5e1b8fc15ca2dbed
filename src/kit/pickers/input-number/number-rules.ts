/** What a number field holds: a number, its text with a point, or nothing. */
export type NumberValue = number | string | null | undefined;

const decimal = /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i;

const european = new Intl.NumberFormat().format(120.94) === '120,94';

/** The decimal separator of this device: a comma or a point. */
export function detectDecimalSeparator(): ',' | '.' {
  return european ? ',' : '.';
}

/** Whether a limit or a number of decimals is given at all; a bare attribute and a cleared property give none. */
function isGiven(value: unknown): value is number {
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

/** A number that was stepped, within its limits. */
export function clampNumber(value: string, min: NumberValue, max: NumberValue, decimals: NumberValue): string | number {
  const bound = (limit: number): string | number =>
    Number(decimals) > 0 ? rounded(Number(limit), Number(decimals)) : limit;
  if (isGiven(min) && Number(value) < Number(min)) return bound(min);
  return isGiven(max) && Number(value) > Number(max) ? bound(max) : value;
}

/** What is wrong with a number that was typed. Nothing at all is no fault: only pages know whether it may be missing. */
export function numberFault(
  value: NumberValue,
  min?: NumberValue,
  max?: NumberValue,
  decimals?: NumberValue,
): string | undefined {
  const text = String(value ?? '').trim();
  if (!text) return undefined;
  if (!decimal.test(text)) return 'Enter a number';
  if (Number(finishNumber(text, decimals)) !== Number(text)) {
    return Number(decimals)
      ? `No more than ${decimals} decimal${Number(decimals) > 1 ? 's' : ''}`
      : 'Enter a whole number';
  }
  if (isGiven(min) && Number(text) < Number(min)) return `At least ${min}`;
  return isGiven(max) && Number(text) > Number(max) ? `At most ${max}` : undefined;
}

/**
 * A typed text with the point as its decimal separator. Both signs count, whichever the device writes. But the other one
 * may as well group thousands: "1,500" is then no number, and is left to the user.
 */
export function withPoint(typed: string, separator: ',' | '.'): string {
  const grouped = separator === '.' ? /^\s*[1-9]\d{0,2}(,\d{3})+\s*$/ : /^\s*[1-9]\d{0,2}(\.\d{3})+\s*$/;
  return grouped.test(typed) ? typed.replaceAll('.', ',') : typed.replaceAll(',', '.');
}

/** The plain text of a typed number. What is none stays as it is. */
export function finishNumber(value: NumberValue, decimals: NumberValue): string {
  const text = String(value ?? '');
  if (!decimal.test(text)) return text.trim();
  return isGiven(decimals) && decimals >= 0 ? rounded(Number(text), Number(decimals)) : String(Number(text));
}
