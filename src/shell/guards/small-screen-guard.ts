import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { RoleHome } from '../../core/session/role-home';

/** For pages that wide windows show as dialogs. Opens them in narrow windows only; in a wide one it leads home. */
@Injectable({ providedIn: 'root' })
export class SmallScreenGuard implements CanActivate {
  private readonly home = inject(RoleHome);

  canActivate(route: ActivatedRouteSnapshot): boolean {
    if (window.innerWidth <= AppConstants.SCREENSIZE_DESKTOP) return true;
    // The area's route names the role. Its children inherit that, except below an area with a component of its own.
    this.home.open(route.data['expectedRole'] || !route.parent ? route : route.parent);
    return false;
  }
}
