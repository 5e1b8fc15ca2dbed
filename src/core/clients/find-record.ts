import { concat, EMPTY, expand, find, map, type Observable, takeWhile } from 'rxjs';
import type { PagedAnswer } from '../records/answers';

type PageRead<Row> = (token: string | null) => Observable<PagedAnswer<Row>>;

/**
 * Reads page after page until the record is there, where no call answers a single one; nothing when none has it. Of several
 * lists the next one is read when the record is not in the last: a search for the name that it had may spare the whole.
 */
export function findRecord<Row extends { id?: string }>(
  id: string | undefined,
  ...lists: readonly PageRead<Row>[]
): Observable<Row | undefined> {
  return concat(...lists.map((read) => findIn(id, read))).pipe(find((row) => row !== undefined));
}

function findIn<Row extends { id?: string }>(id: string | undefined, read: PageRead<Row>): Observable<Row | undefined> {
  return read(null).pipe(
    expand(({ token }) => (token ? read(token) : EMPTY)),
    map(({ data, token }) => ({ row: data.find((row) => row.id === id), token })),
    takeWhile(({ row, token }) => !row && Boolean(token), true),
    find(({ row, token }) => row !== undefined || !token),
    map((page) => page?.row),
  );
}
