import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, RouterStateSnapshot } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';

/** Lets signed-in users in. Others sign in first, and then return to the same address. */
@Injectable({ providedIn: 'root' })
export class AuthenticatedGuard implements CanActivate {
  private readonly auth = inject(AuthService);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Promise<boolean> {
    return this.isAuthenticated(url);
  }

  async isAuthenticated(target: string): Promise<boolean> {
    const former = this.auth.formerSignIn();
    if (await this.auth.isAuthenticatedAsync()) return true;
    await this.auth.login({ appState: { target, former } });
    return false;
  }
}
