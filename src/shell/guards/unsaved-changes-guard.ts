import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanDeactivate, RouterStateSnapshot } from '@angular/router';
import { OpenPages, type PageWithChanges } from '../../core/state/editing/open-pages';
import { StoredState } from '../../core/state/stored/stored-state';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';

/** Asks before unsaved changes are lost. */
@Injectable({ providedIn: 'root' })
export class UnsavedChangesGuard implements CanDeactivate<PageWithChanges | null> {
  private readonly stored = inject(StoredState);
  private readonly pages = inject(OpenPages);
  private readonly check = inject(UnsavedChangesCheckService);

  canDeactivate(
    page: PageWithChanges | null,
    _route: ActivatedRouteSnapshot,
    current: RouterStateSnapshot,
    next: RouterStateSnapshot,
  ): boolean {
    if (this.stored.tab.get('leaveUnsavedChanges') === 'true') {
      this.stored.tab.set('leaveUnsavedChanges', 'false');
      return true;
    }
    const isLosing = page?.canDeactivate?.() || this.pages.isTypedIn();
    return !isLosing || this.check.confirm(next.url, current.url);
  }
}
