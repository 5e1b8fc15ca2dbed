import { catchError, forkJoin, map, type Observable, of } from 'rxjs';

/**
 * Reads a record together with what it may name, and hands that over. Saving the record does not depend on it: if it
 * cannot be read, it is undefined.
 */
export function readBeside<T, Known>(
  record: Observable<T>,
  known: Observable<Known>,
  keep: (known: Known | undefined) => void,
): Observable<T> {
  return forkJoin([record, known.pipe(catchError(() => of(undefined)))]).pipe(
    map(([read, found]) => {
      keep(found);
      return read;
    }),
  );
}
