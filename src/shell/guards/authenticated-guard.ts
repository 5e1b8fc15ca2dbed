import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, RouterStateSnapshot } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { StoredState } from '../../core/state/stored/stored-state';

/** Lets signed-in users in. Others sign in first, and then return to the same address and organization. */
@Injectable({ providedIn: 'root' })
export class AuthenticatedGuard implements CanActivate {
  private readonly auth = inject(AuthService);
  private readonly stored = inject(StoredState);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Promise<boolean> {
    return this.isAuthenticated(url);
  }

  async isAuthenticated(target: string): Promise<boolean> {
    // Read first: an expired sign-in takes it along.
    const vendorId = this.stored.tab.get('vendorId') ?? undefined;
    if (await this.auth.isAuthenticatedAsync()) return true;
    await this.auth.login({ appState: { target, vendorId } });
    return false;
  }
}
