import { inject, Injectable } from '@angular/core';
import { type ActivatedRouteSnapshot, Router } from '@angular/router';
import { homeOf } from '../records/homes';
import type { UserRole } from '../records/users';
import { FeatureService } from '../state/stored/feature-service';

/** The way home from a page that is not meant for the window. */
@Injectable({ providedIn: 'root' })
export class RoleHome {
  private readonly router = inject(Router);
  private readonly features = inject(FeatureService);

  /** Leads to the home of the role that the route is for. */
  open(route: Pick<ActivatedRouteSnapshot, 'data'>): void {
    void this.router.navigateByUrl(homeOf(route.data['expectedRole'] as UserRole, this.features.featureFlags) ?? '/');
  }
}
