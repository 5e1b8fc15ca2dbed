import {
  type Observable,
  EMPTY,
  NEVER,
  defer,
  distinctUntilChanged,
  filter,
  interval,
  shareReplay,
  startWith,
  switchMap,
  takeUntil,
  withLatestFrom,
} from 'rxjs';

export interface PollOptions {
  /** While its last value is true, nothing is read. */
  paused?: Observable<boolean>;
  /** Milliseconds between two reads. */
  period?: number;
}

/**
 * Reads at once and then every 30 seconds. A read that is still open at the next tick or when a pause begins is dropped;
 * after a pause the next tick reads again. The first failure ends the polling.
 */
export function poll<T>(read: () => Observable<T>, { paused = NEVER, period = 30_000 }: PollOptions = {}) {
  return defer((): Observable<T> => {
    const pause = paused.pipe(startWith(false), distinctUntilChanged(), shareReplay({ bufferSize: 1, refCount: true }));
    return interval(period).pipe(
      startWith(0),
      withLatestFrom(pause),
      switchMap(([, isPaused]) => (isPaused ? EMPTY : read().pipe(takeUntil(pause.pipe(filter(Boolean)))))),
    );
  });
}
