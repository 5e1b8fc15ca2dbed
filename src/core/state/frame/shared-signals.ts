import { Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

/**
 * Events and values that pages and frame share without importing one another. A `BehaviorSubject` gives new listeners
 * its last value, a `Subject` only later ones. Equal values in a row are all delivered, because lists reload on each of
 * them.
 */
@Injectable({ providedIn: 'root' })
export class SharedSignals {
  // Layout and frame
  readonly loading$ = new BehaviorSubject(false);

  readonly backButtonClickedSubject = new Subject<void>();

  // Requests to read something again
  readonly serviceRequestNotificationCloseFlag$ = new BehaviorSubject(false);
  /** A specialist has switched the marking of arrivals or the mileage on or off. */
  readonly trackingSwitched$ = new Subject<void>();
  /** The id of a request whose specialist has moved on after the arrival. */
  readonly movedOn$ = new Subject<string>();
  readonly unreadNotificationCount$ = new BehaviorSubject(false);

  readonly backButtonClicked$ = this.backButtonClickedSubject.asObservable();

  triggerBackButtonClick(): void {
    this.backButtonClickedSubject.next();
  }
}
