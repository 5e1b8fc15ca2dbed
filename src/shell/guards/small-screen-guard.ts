import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { UtilsService } from '../../core/clients/utils-service';

/** Keeps pages that wide windows show as dialogs out of these, and leads home from there. */
@Injectable({ providedIn: 'root' })
export class SmallScreenGuard implements CanActivate {
  private readonly utils = inject(UtilsService);

  canActivate(route: ActivatedRouteSnapshot): boolean {
    if (window.innerWidth <= AppConstants.SCREENSIZE_DESKTOP) return true;
    // Below a page of its own, the area's route alone names the role.
    this.utils.navigateToUserHome(route.data['expectedRole'] || !route.parent ? route : route.parent);
    return false;
  }
}
