import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { UserRole } from '../../core/records/users';
import { AuthService } from '../../core/session/auth-service';
import { StoredState } from '../../core/state/stored-state';

/** Leaves the organization's profile to those who may change it. */
export const organizationProfileGuard: CanActivateFn = () => {
  const auth = inject(AuthService);
  const router = inject(Router);
  const user = inject(StoredState).user();
  if (user?.role === UserRole.Administrator || user?.role === UserRole.SupportAdmin) return true;
  // The login page would otherwise lead to the refused address again.
  if (user) auth.setRedirectStateUrl('/');
  return router.parseUrl('/login');
};
