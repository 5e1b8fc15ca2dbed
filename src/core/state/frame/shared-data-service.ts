import { Injectable, type TemplateRef } from '@angular/core';
import { StateStore } from './state-store';

/** What a page passes to the dialog that shows it. */
@Injectable({ providedIn: 'root' })
export class SharedDataService {
  readonly notificationFooterSlot = new StateStore<TemplateRef<unknown> | null>();
}
