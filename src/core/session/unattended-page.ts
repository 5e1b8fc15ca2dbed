import type { HttpInterceptorFn } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, first, switchMap } from 'rxjs';
import { OtherTabs } from '../state/stored/other-tabs';
import { StoredState } from '../state/stored/stored-state';

/** Hides a page with unsaved work that nobody has touched for long, until its user has signed in again in another tab. */
@Injectable({ providedIn: 'root' })
export class UnattendedPage {
  private readonly stored = inject(StoredState);
  private readonly hidden = new BehaviorSubject(false);
  readonly isHidden$ = this.hidden.asObservable();

  constructor() {
    inject(OtherTabs).news$.subscribe((news) => {
      if (news.is !== 'userChanged' || news.user.id !== this.stored.user()?.id) return;
      // The user has a status once the sign-in is complete, second factor included.
      if (news.user.onboardingStatus) this.hidden.next(false);
    });
  }

  hide(): void {
    this.hidden.next(true);
  }
}

/** Calls of a hidden page wait until its user is back: nobody is signed in meanwhile, or somebody else. */
export const waitForUser: HttpInterceptorFn = (request, next) =>
  inject(UnattendedPage).isHidden$.pipe(
    first((isHidden) => !isHidden),
    switchMap(() => next(request)),
  );
