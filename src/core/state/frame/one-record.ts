import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SharedSignals } from './shared-signals';

/**
 * A narrow screen shows one record in place of its list. The header then has a bar of its own for it, and the way back to
 * the list.
 */
@Injectable({ providedIn: 'root' })
export class OneRecord {
  private readonly signals = inject(SharedSignals);
  /** Whether the list shows. */
  readonly isListShown = toSignal(this.signals.showAccessBarFlag$, { requireSync: true });

  /** Shows the record; with an edit icon to press in the header where narrow screens can edit it, too. */
  show(isEditable = false): void {
    this.signals.disableEditFlag$.next(!isEditable);
    this.signals.showAccessBarFlag$.next(false);
  }

  showList(): void {
    this.signals.disableEditFlag$.next(false);
    this.signals.showAccessBarFlag$.next(true);
  }
}
