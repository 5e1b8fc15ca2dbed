import { Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { of } from 'rxjs';
import { poll } from './poll';

/** Today and the time zone of this device. Both can change while a page is open: overnight, and after a flight. */
@Injectable({ providedIn: 'root' })
export class Today {
  private readonly present = signal(Temporal.Now.plainDateISO(), { equal: (one, other) => one.equals(other) });
  private readonly place = signal(Temporal.Now.timeZoneId());
  readonly date = this.present.asReadonly();
  readonly zone = this.place.asReadonly();

  constructor() {
    poll(() => of(null))
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.place.set(Temporal.Now.timeZoneId());
        this.present.set(Temporal.Now.plainDateISO());
      });
  }
}
