import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  type Event,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  Router,
} from '@angular/router';
import { filter, map, startWith } from 'rxjs';

const ends = [NavigationEnd, NavigationCancel, NavigationError, NavigationSkipped];

/** The place of the user in the application, read from the address. */
@Injectable({ providedIn: 'root' })
export class Place {
  private readonly router = inject(Router);
  /**
   * The part of the address below the role's area. Emits after every navigation, even a failed one, because a pressed
   * tab has marked itself active and must be corrected.
   */
  private readonly page = toSignal(
    this.router.events.pipe(
      filter((event: Event) => ends.some((end) => event instanceof end)),
      startWith(null),
      map(() => /^\/user\/[^/]+\/([^?#]*)/.exec(this.router.url)?.[1] ?? ''),
    ),
    { requireSync: true, equal: () => false },
  );

  /** Whether this page, or one below it, is open. `page` is its address below the role's area. */
  isIn(page: string): boolean {
    return `${this.page()}/`.startsWith(`${page}/`);
  }
}
