/** How every REST family wraps what it answers. */
export interface Answer<T> {
  data: T;
}

/** One page of a list; the token is there only while more rows follow. */
export interface PagedAnswer<Row> extends Answer<Row[]> {
  token?: string | null;
}

/** One step of a partial update (RFC 6902). */
type JsonPatchOperation =
  | { op: 'add' | 'replace' | 'test'; path: string; value: unknown }
  | { op: 'remove'; path: string }
  | { op: 'move' | 'copy'; path: string; from: string };

export type JsonPatch = JsonPatchOperation[];
