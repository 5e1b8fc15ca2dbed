import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { RoleHome } from '../../core/session/role-home';

/** Keeps pages that wide windows show as dialogs out of these, and leads home from there. */
@Injectable({ providedIn: 'root' })
export class SmallScreenGuard implements CanActivate {
  private readonly home = inject(RoleHome);

  canActivate(route: ActivatedRouteSnapshot): boolean {
    if (window.innerWidth <= AppConstants.SCREENSIZE_DESKTOP) return true;
    // Below a page of its own, the area's route alone names the role.
    this.home.open(route.data['expectedRole'] || !route.parent ? route : route.parent);
    return false;
  }
}
