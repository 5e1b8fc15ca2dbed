import {
  type Observable,
  EMPTY,
  NEVER,
  catchError,
  defer,
  distinctUntilChanged,
  filter,
  fromEvent,
  interval,
  merge,
  of,
  shareReplay,
  startWith,
  switchMap,
  takeUntil,
  takeWhile,
  withLatestFrom,
} from 'rxjs';

interface PollOptions {
  /** Nothing is read while its last value is true. */
  paused?: Observable<boolean>;
  /** Milliseconds between two reads. */
  period?: number;
}

/** The device is online again, or was woken, or the user has come back to the window. */
const returns = defer(() =>
  merge(
    fromEvent(window, 'online'),
    fromEvent(document, 'resume'),
    fromEvent(document, 'visibilitychange').pipe(filter(() => document.visibilityState === 'visible')),
  ),
);

/** Emits at once, then after each period, and also when the device is back from sleep or has a connection again. */
export function rounds(period = 30_000) {
  return returns.pipe(
    startWith(null),
    switchMap(() => interval(period).pipe(startWith(0))),
  );
}

/**
 * Reads at once and then every 30 seconds, and also when the device is back from sleep or has a connection again. A read
 * that is still open at the next tick, or when a pause begins, is cancelled. Polling continues after failures, because
 * connections come back.
 */
export function poll<T>(read: () => Observable<T>, { paused = NEVER, period }: PollOptions = {}) {
  const attempt = () =>
    defer(read).pipe(
      catchError((error: unknown) => {
        console.error(error);
        return EMPTY;
      }),
    );
  return defer((): Observable<T> => {
    const pause = paused.pipe(startWith(false), distinctUntilChanged(), shareReplay({ bufferSize: 1, refCount: true }));
    return rounds(period).pipe(
      withLatestFrom(pause),
      switchMap(([, isPaused]) => (isPaused ? EMPTY : attempt().pipe(takeUntil(pause.pipe(filter(Boolean)))))),
    );
  });
}

/**
 * Reads what a page needs once, and goes on until that succeeds. Each failure before gives null: the page then says that it
 * could not be loaded, rather than that there is nothing.
 */
export function untilRead<T extends object>(read: () => Observable<T>): Observable<T | null> {
  const attempt = () =>
    read().pipe(
      catchError((error: unknown) => {
        console.error(error);
        return of(null);
      }),
    );
  return poll(attempt).pipe(takeWhile((answer) => answer === null, true));
}
