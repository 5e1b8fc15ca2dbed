import jsonPatch from 'fast-json-patch';
import { Failure } from './endpoint.ts';

const operations = new Set(['add', 'remove', 'replace', 'move', 'copy', 'test']);

/** A list of JSON Patch operations as somebody sent it, of which nothing but this shape is certain. */
export function patchOf(body: unknown): jsonPatch.Operation[] {
  const valid =
    Array.isArray(body) &&
    body.every((each) => operations.has((each as jsonPatch.Operation)?.op) && typeof each.path === 'string');
  if (!valid) throw new Failure(400, 'The change is not valid');
  return body as jsonPatch.Operation[];
}

/**
 * A copy of the record with all operations applied; one bad operation refuses them all. `permitted` lists the paths that
 * may change, each with everything below it: ['/firstName', '/address'].
 */
export function patched<T extends object>(record: T, body: unknown, permitted: readonly string[]): T {
  const patch = patchOf(body);
  const allowed = (path: unknown): boolean =>
    typeof path === 'string' && permitted.some((each) => path === each || path.startsWith(`${each}/`));
  for (const operation of patch) {
    if (!allowed(operation.path) || ('from' in operation && !allowed(operation.from))) {
      throw new Failure(400, `${operation.path.slice(0, 100) || 'The whole record'} cannot be changed`);
    }
  }
  try {
    return jsonPatch.applyPatch(record, structuredClone(patch), true, false).newDocument;
  } catch {
    throw new Failure(400, 'The change does not fit the stored data');
  }
}
