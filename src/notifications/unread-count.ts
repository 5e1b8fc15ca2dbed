import { computed, inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, combineLatest, EMPTY, from, map, switchMap } from 'rxjs';
import { SharedSignals } from '../core/state/frame/shared-signals';
import { PushNotificationService } from './push-notification-service';

/**
 * The number on a frame's bell, read anew on every signal; none when nothing is unread. To be called where a component
 * is made.
 */
export function injectUnreadBadge(userId: Signal<string>): Signal<string | undefined> {
  const push = inject(PushNotificationService);
  const signals = combineLatest([toObservable(userId), inject(SharedSignals).unreadNotificationCount$]);
  const counts = signals.pipe(
    switchMap(([id]) => (id ? from(push.getUnreadNotificationCount(id)).pipe(catchError(keepCount)) : EMPTY)),
    map(({ data }) => data),
  );
  const count = toSignal(counts, { initialValue: 0 });
  return computed(() => (count() > 0 ? String(count()) : undefined));
}

function keepCount(error: unknown) {
  console.error(error);
  return EMPTY;
}
