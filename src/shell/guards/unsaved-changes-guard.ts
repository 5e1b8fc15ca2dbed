import { inject, Injectable } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type CanDeactivate,
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { UnsavedWork } from '../../core/state/editing/unsaved-work';
import { StoredState } from '../../core/stored/stored-state';
import { leaveLastLayer } from '../../kit/overlays/layers/layer-controller';

const { Redirect, SupersededByNewNavigation } = NavigationCancellationCode;

/**
 * Asks before unsaved changes are lost. The browser's Back closes what covers the page, one after the other, and stays.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedChangesGuard implements CanDeactivate<unknown> {
  private readonly router = inject(Router);
  private readonly stored = inject(StoredState);
  private readonly unsaved = inject(UnsavedWork);
  private readonly check = inject(UnsavedChangesCheckService);

  async canDeactivate(
    _page: unknown,
    _route: ActivatedRouteSnapshot,
    current: RouterStateSnapshot,
    next: RouterStateSnapshot,
  ): Promise<boolean> {
    // The same address comes again when the router puts the history right after a refusal.
    if (next.url === current.url) return true;
    if (this.router.currentNavigation()?.trigger === 'popstate' && leaveLastLayer()) return false;
    // After a sign-out nothing can be saved any more.
    if (!this.stored.user() || !this.unsaved.exists()) return true;
    if (!(await this.check.mayLose())) return false;
    // The answer holds wherever the guards of the next page send the user on.
    void this.unsaved.giveUp(() => this.ended());
    return true;
  }

  private ended(): Promise<unknown> {
    const isEnd = (event: unknown): boolean =>
      event instanceof NavigationEnd ||
      event instanceof NavigationError ||
      (event instanceof NavigationCancel && event.code !== Redirect && event.code !== SupersededByNewNavigation);
    return firstValueFrom(this.router.events.pipe(filter(isEnd)));
  }
}
