import { EMPTY, expand, find, map, type Observable, takeWhile } from 'rxjs';
import type { PagedAnswer } from '../records/answers';

/** Reads page after page until the record is there, where no call answers a single one; nothing when none has it. */
export function findRecord<Row extends { id?: string }>(
  id: string | undefined,
  read: (token: string | null) => Observable<PagedAnswer<Row>>,
): Observable<Row | undefined> {
  return read(null).pipe(
    expand(({ token }) => (token ? read(token) : EMPTY)),
    map(({ data, token }) => ({ row: data.find((row) => row.id === id), token })),
    takeWhile(({ row, token }) => !row && Boolean(token), true),
    find(({ row, token }) => row !== undefined || !token),
    map((page) => page?.row),
  );
}
