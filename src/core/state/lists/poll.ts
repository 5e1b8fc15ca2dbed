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
  shareReplay,
  startWith,
  switchMap,
  takeUntil,
  withLatestFrom,
} from 'rxjs';

interface PollOptions {
  /** Nothing is read while its last value is true. */
  paused?: Observable<boolean>;
  /** Milliseconds between two reads. */
  period?: number;
  /** Called for each failed read. */
  onFailure?: (error: unknown) => void;
}

/** The device is online again, or was woken, or the user has come back to the window. */
const returns = defer(() =>
  merge(
    fromEvent(window, 'online'),
    fromEvent(document, 'resume'),
    fromEvent(document, 'visibilitychange').pipe(filter(() => document.visibilityState === 'visible')),
  ),
);

/**
 * Reads at once and then every 30 seconds, and also when the device is back from sleep or without a connection. A read that is still open at the next tick, or when a pause begins, is
 * cancelled. Polling continues after failures, because connections come back.
 */
export function poll<T>(
  read: () => Observable<T>,
  { paused = NEVER, period = 30_000, onFailure = console.error }: PollOptions = {},
) {
  const attempt = () =>
    defer(read).pipe(
      catchError((error: unknown) => {
        onFailure(error);
        return EMPTY;
      }),
    );
  return defer((): Observable<T> => {
    const pause = paused.pipe(startWith(false), distinctUntilChanged(), shareReplay({ bufferSize: 1, refCount: true }));
    return returns.pipe(
      startWith(null),
      switchMap(() => interval(period).pipe(startWith(0))),
      withLatestFrom(pause),
      switchMap(([, isPaused]) => (isPaused ? EMPTY : attempt().pipe(takeUntil(pause.pipe(filter(Boolean)))))),
    );
  });
}
