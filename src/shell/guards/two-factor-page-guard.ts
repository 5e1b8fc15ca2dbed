import { inject, Injectable } from '@angular/core';
import { type CanActivate, type GuardResult, Router } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { SecondFactorToken } from '../../core/session/second-factor-token';

/** Opens the page of the one-time password only until one has been passed. */
@Injectable({ providedIn: 'root' })
export class TwoFactorPageGuard implements CanActivate {
  private readonly auth = inject(AuthService);
  private readonly secondFactor = inject(SecondFactorToken);
  private readonly router = inject(Router);

  async canActivate(): Promise<GuardResult> {
    if (!(await this.auth.isAuthenticatedAsync())) {
      await this.auth.login();
      return false;
    }
    return !(await this.secondFactor.isTwoFactorAuthAuthenticated) || this.router.parseUrl('/login');
  }
}
