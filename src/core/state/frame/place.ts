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

/** Where the user is, by the address. */
@Injectable({ providedIn: 'root' })
export class Place {
  private readonly router = inject(Router);
  /** The address below the role's area, told anew after every navigation, also after one that has led nowhere. */
  private readonly page = toSignal(
    this.router.events.pipe(
      filter((event: Event) => ends.some((end) => event instanceof end)),
      startWith(null),
      map(() => /^\/user\/[^/]+\/([^?#]*)/.exec(this.router.url)?.[1] ?? ''),
    ),
    { requireSync: true, equal: () => false },
  );

  /** Whether the page with this address below the area is open, or one below it. */
  isIn(page: string): boolean {
    return `${this.page()}/`.startsWith(`${page}/`);
  }
}
