import { inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, combineLatest, EMPTY, from, map, switchMap } from 'rxjs';
import { CommonService } from '../core/state/common-service';
import { PushNotificationService } from './push-notification-service';

/** The number on a frame's bell, read anew on every signal. To be called where a component is made. */
export function injectUnreadCount(userId: Signal<string>): Signal<number> {
  const push = inject(PushNotificationService);
  const signals = combineLatest([toObservable(userId), inject(CommonService).unreadNotificationCount$]);
  const counts = signals.pipe(
    switchMap(([id]) => (id ? from(push.getUnreadNoificationCount(id)).pipe(catchError(keepCount)) : EMPTY)),
    map(({ data }) => data),
  );
  return toSignal(counts, { initialValue: 0 });
}

function keepCount(error: unknown) {
  console.error(error);
  return EMPTY;
}
