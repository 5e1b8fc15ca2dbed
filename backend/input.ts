import { Failure } from './endpoint.ts';

/** A JSON body; `undefined` when there is none. */
export function bodyOf(text: string): unknown {
  if (!text.trim()) return undefined;
  try {
    return JSON.parse(text) as unknown;
  } catch {
    throw new Failure(400, 'The request is not valid JSON');
  }
}

/** The members of a JSON object as somebody sent it; nothing about them is certain yet. */
export function membersOf<T extends object>(body: unknown): { [name in keyof T]?: unknown } {
  if (typeof body !== 'object' || body === null || Array.isArray(body)) {
    throw new Failure(400, 'The request holds no record');
  }
  return body;
}

/** A sent text without the blanks around it; a missing one is empty. `label` begins the message of a refusal. */
export function textOf(value: unknown, label: string, longest = 500): string {
  if (value === undefined || value === null) return '';
  if (typeof value !== 'string') throw new Failure(400, `${label} has to be a text`);
  const text = value.trim();
  if (text.length > longest) throw new Failure(400, `${label} may have ${longest} characters at most`);
  return text;
}

/** A sent list; a missing one is empty. */
export function listOf(value: unknown, label: string): unknown[] {
  if (value === undefined || value === null) return [];
  if (!Array.isArray(value)) throw new Failure(400, `${label} has to be a list`);
  return value;
}
