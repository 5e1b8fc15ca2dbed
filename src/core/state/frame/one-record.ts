import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { CommonService } from './common-service';

/**
 * A narrow screen shows one record in place of its list. The header then has a bar of its own for it, and the way back to
 * the list.
 */
@Injectable({ providedIn: 'root' })
export class OneRecord {
  private readonly common = inject(CommonService);
  /** Whether the list shows. */
  readonly isListShown = toSignal(this.common.showAccessBarFlag$, { requireSync: true });

  /** Shows the record; with an edit icon to press in the header where narrow screens can edit it, too. */
  show(isEditable = false): void {
    this.common.diableEditFlag$.next(!isEditable);
    this.common.showOneRecord$.next(true);
    this.common.showAccessBarFlag$.next(false);
  }

  showList(): void {
    this.common.diableEditFlag$.next(false);
    this.common.showOneRecord$.next(false);
    this.common.showAccessBarFlag$.next(true);
  }
}
