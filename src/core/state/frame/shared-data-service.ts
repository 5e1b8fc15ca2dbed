import { Injectable, type TemplateRef } from '@angular/core';
import { PageTitle } from '../../records/routes';
import { StateStore } from './state-store';

/** What the pages of the phone frame hand up to it. A page's templates stay until the next page gives its own. */
@Injectable({ providedIn: 'root' })
export class SharedDataService {
  readonly healthSpecialistMobileNavBarVisible = new StateStore<boolean>(true);
  readonly mobileHeaderTitle = new StateStore<string>(PageTitle.DEFAULT);
  /** Null takes the former page's template away. */
  readonly mobileAccessBarSlot = new StateStore<TemplateRef<unknown> | null>();
  readonly notificationFooterSlot = new StateStore<TemplateRef<unknown> | null>();
}
