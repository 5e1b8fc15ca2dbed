import { Failure } from './endpoint.ts';

/** The allowed depth of nested values. No record needs that much, and recursive functions can still handle it. */
const deepest = 40;

function isTooDeep(value: unknown): boolean {
  let level = [value];
  for (let depth = 0; level.length; depth++) {
    if (depth > deepest) return true;
    level = level.flatMap((each) => (typeof each === 'object' && each ? (Object.values(each) as unknown[]) : []));
  }
  return false;
}

/** A JSON body; `undefined` when there is none. */
export function bodyOf(text: string): unknown {
  if (!text.trim()) return undefined;
  let body: unknown;
  try {
    body = JSON.parse(text);
  } catch {
    throw new Failure(400, 'The request is not valid JSON');
  }
  if (isTooDeep(body)) throw new Failure(400, 'The request is nested too deeply');
  return body;
}

/** The members of a sent JSON object. Their types are unknown. */
export function membersOf<T extends object>(body: unknown): { [name in keyof T]?: unknown } {
  if (typeof body !== 'object' || body === null || Array.isArray(body)) {
    throw new Failure(400, 'The request holds no record');
  }
  return body;
}

/** Reads a sent text without surrounding blanks. A missing one is empty. `label` begins the error message. */
export function textOf(value: unknown, label: string, longest = 500): string {
  if (value === undefined || value === null) return '';
  if (typeof value !== 'string') throw new Failure(400, `${label} has to be a text`);
  const text = value.trim();
  if (text.length > longest) throw new Failure(400, `${label} may have ${longest} characters at most`);
  return text;
}

const breaks = /[\p{Cc}\u2028\u2029]+/gu;
/** Invisible characters that reverse the direction of the text beside them. */
const marksOfDirection = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/** Reads a sent text that must be a single line, such as a name. */
export function lineOf(value: unknown, label: string, longest?: number): string {
  const line = typeof value === 'string' ? value.replace(marksOfDirection, '').replace(breaks, ' ') : value;
  return textOf(line, label, longest);
}

/** Whether a text stands in one line as it is. */
export const isLine = (text: string): boolean => text.search(breaks) < 0 && text.search(marksOfDirection) < 0;

/** The stored version of something that was chosen. Names what is gone: left out, it would be missed too late. */
export function offered<T>(stored: T | undefined, name: string): T {
  if (!stored) throw new Failure(400, `${name} can no longer be chosen.`);
  return stored;
}

/** A sent list; a missing one is empty. */
export function listOf(value: unknown, label: string, longest = 5000): unknown[] {
  if (value === undefined || value === null) return [];
  if (!Array.isArray(value)) throw new Failure(400, `${label} has to be a list`);
  if (value.length > longest) throw new Failure(400, `${label} may have ${longest} entries at most`);
  return value;
}
