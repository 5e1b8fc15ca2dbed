import { Injectable, signal } from '@angular/core';

/** The order of the list of pre-orders. It outlives the page, and is still in force when the page opens again. */
@Injectable({ providedIn: 'root' })
export class PreorderOrder {
  readonly isNewestFirst = signal(true);
}
