import { inject, Injectable } from '@angular/core';
import { type ActivatedRouteSnapshot, Router } from '@angular/router';
import { homeOf, listOf } from '../records/homes';
import { UserRole } from '../records/users';
import { FeatureService } from './feature-service';

/** The way home from a page that is not meant for the window. */
@Injectable({ providedIn: 'root' })
export class RoleHome {
  private readonly router = inject(Router);
  private readonly features = inject(FeatureService);

  /** Leads to the home of the role that the route is for. */
  open(route: Pick<ActivatedRouteSnapshot, 'data'>): void {
    const role = route.data['expectedRole'] as UserRole;
    // Their home after the sign-in is the choice of an organization, which they have made.
    const find = role === UserRole.SupportAdmin ? listOf : homeOf;
    void this.router.navigateByUrl(find(role, this.features.featureFlags) ?? '/');
  }
}
