import { HttpParams } from '@angular/common/http';

/**
 * `encodeURIComponent` encodes these characters, although a segment may hold them. They stay as they are, so that ids
 * stay readable.
 */
const legalInSegment = /%(?:40|2B|24|26|2C|3A|3B|3D)/g;

function segment(value: string | number | null | undefined): string {
  const text = String(value ?? '');
  // An empty value would address the whole collection instead of one record, "." and ".." would change the path.
  if (text === '' || text === '.' || text === '..') {
    throw new Error(`An address cannot be made with the value "${text}".`);
  }
  return encodeURIComponent(text).replace(legalInSegment, decodeURIComponent);
}

/**
 * Writes the path of a call. Every inserted value becomes exactly one segment, whatever it holds, because ids also
 * come from links and messages. Call it inside `defer`: a refused value then fails the stream, not the caller.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number | null | undefined)[]): string {
  return texts.reduce((address, text, index) => address + segment(values[index - 1]) + text);
}

/** A link to write to or to call somebody. Encoded, a value cannot add recipients or fields of its own. */
export function contactAddress(scheme: 'mailto' | 'tel', value: string): string {
  return `${scheme}:${encodeURIComponent(value).replace(/%(?:40|2B)/g, decodeURIComponent)}`;
}

type QueryValue = string | number | boolean | readonly (string | number)[] | null | undefined;

/** Query of a call: absent values are left out, empty texts and lists are sent empty, lists are joined with ",". */
export function query(values: Record<string, QueryValue>): HttpParams {
  let params = new HttpParams();
  for (const [name, value] of Object.entries(values)) {
    if (value != null) params = params.set(name, Array.isArray(value) ? value.join(',') : String(value));
  }
  return params;
}
