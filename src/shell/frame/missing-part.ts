import { inject, Injectable } from '@angular/core';
import type { NavigationError } from '@angular/router';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { UnsavedWork } from '../../core/state/editing/unsaved-work';
import { LoadPage } from '../../core/state/frame/load-page';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { StoredState } from '../../core/state/stored/stored-state';

/** The browsers' error messages for a script that could not be loaded. */
const missing = /dynamically imported module|importing a module script failed/i;

/**
 * Loads the whole application anew when the code of a page is missing, because a new version has replaced the running one
 * on the server. It does so once for each address; after that, and without a network, the user decides.
 */
@Injectable({ providedIn: 'root' })
export class MissingPart {
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  private readonly unsaved = inject(UnsavedWork);
  private readonly load = inject(LoadPage);
  private readonly unsavedChanges = inject(UnsavedChangesCheckService);

  /** Does not end the error: the caller of the navigation still gets it. */
  handle({ url, error }: Pick<NavigationError, 'url' | 'error'>): void {
    if (!(error instanceof Error && missing.test(error.message))) return;
    const isFirst = this.stored.tab.get('reloadedFor') !== url;
    if (isFirst && navigator.onLine && !this.unsaved.needsPage()) this.reload(url);
    else this.offer(url);
  }

  private offer(url: string): void {
    this.notices.offerToTryAgain(async () => {
      if (await this.unsavedChanges.mayLose()) this.reload(url);
      else this.offer(url);
    });
  }

  private reload(url: string): void {
    this.stored.tab.set('reloadedFor', url);
    this.load(url);
  }
}
