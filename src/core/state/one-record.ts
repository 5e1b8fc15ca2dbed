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

  /** Shows the record to read, without an edit icon in the header. */
  show(): void {
    this.common.diableEditFlag$.next(true);
    this.common.showOneRecord$.next(true);
    this.common.showEditFlag$.next(false);
    this.common.showAccessBarFlag$.next(false);
  }

  showList(): void {
    this.common.diableEditFlag$.next(false);
    this.common.showEditFlag$.next(false);
    this.common.showOneRecord$.next(false);
    this.common.showAccessBarFlag$.next(true);
  }
}
