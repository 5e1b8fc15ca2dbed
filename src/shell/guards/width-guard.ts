import { inject } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate } from '@angular/router';
import { UtilsService } from '../../core/state/utils-service';

/** Keeps pages that exist only in narrow layouts out of wider windows, and leads home from there. */
export abstract class WidthGuard implements CanActivate {
  private readonly utils = inject(UtilsService);

  protected abstract isNarrowEnough(width: number): boolean;

  canActivate(route: ActivatedRouteSnapshot): boolean {
    if (this.isNarrowEnough(window.innerWidth)) return true;
    // Below a page of its own, the area's route alone names the role.
    this.utils.navigateToUserHome(route.data['expectedRole'] || !route.parent ? route : route.parent);
    return false;
  }
}
