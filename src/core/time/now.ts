import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { interval, map, startWith } from 'rxjs';

/** The present time for what a page shows, anew every ten seconds. */
export function injectNow(): Signal<Temporal.Instant> {
  const times = interval(10_000).pipe(
    startWith(0),
    map(() => Temporal.Now.instant()),
  );
  return toSignal(times, { requireSync: true });
}
