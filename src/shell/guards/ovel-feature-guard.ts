import { inject, Injectable } from '@angular/core';
import { type CanActivate, type GuardResult, Router } from '@angular/router';
import { listOf } from '../../core/records/homes';
import { UserRole, VendorFeature } from '../../core/records/users';
import { FeatureService } from '../../core/session/feature-service';
import { StoredState } from '../../core/stored/stored-state';

/** Opens pages of pre-orders to organizations that have the feature, and leads the others to their service requests. */
@Injectable({ providedIn: 'root' })
export class OvelFeatureGuard implements CanActivate {
  private readonly features = inject(FeatureService);
  private readonly stored = inject(StoredState);
  private readonly router = inject(Router);

  async canActivate(): Promise<GuardResult> {
    // If the features could not be loaded, which the user has been told, open the service requests rather than an empty
    // page.
    const isEnabled = await this.features.isFeatureEnabled(VendorFeature.Ovel).catch(() => false);
    return isEnabled || this.router.parseUrl(listOf(this.stored.user()?.role ?? UserRole.Administrator, []));
  }
}
