import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { AuthService } from '../../core/session/auth-service';
import { StoredState } from '../../core/session/stored-state';

/** Where the identity provider returns to: keeps who has signed in, and opens the page that was asked for. */
@Component({
  selector: 'app-callback',
  template: `<main>
    <p role="status">{{ text() }}</p>
  </main>`,
})
export class CallbackComponent {
  protected readonly text = signal('Signing in...');
  private readonly router = inject(Router);
  private readonly auth = inject(AuthService);
  private readonly stored = inject(StoredState);

  constructor() {
    this.handleRedirect().catch((error: unknown) => {
      console.error('Login error:', error);
      this.text.set(`Login failed: ${error instanceof Error ? error.message : String(error)}`);
    });
  }

  private async handleRedirect(): Promise<void> {
    const { appState } = await this.auth.handleRedirectCallback();
    const claims = await this.auth.getIdTokenAsync();
    if (!claims) throw new Error('Could not find id token claim');
    await this.stored.set('loggedInEmailId', String(claims.email).toLowerCase());
    await this.stored.set('token', claims.__raw);
    await this.stored.set('loggedInUserQud', String(claims[AppConstants.QUDClaim]));
    if (claims[AppConstants.AuthenticationType] === '2') await this.stored.set('isZIDMFAAuthenticated', true);

    const target = appState?.target || '/';
    this.auth.setRedirectStateUrl(target);
    await this.router.navigateByUrl(target);
  }
}
