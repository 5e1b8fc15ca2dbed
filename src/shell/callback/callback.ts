import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { createIdentityClient } from '../../core/session/identity-client';

@Component({
  selector: 'app-callback',
  template: `<main>
    <p role="status">{{ text() }}</p>
  </main>`,
})
export class CallbackComponent {
  protected readonly text = signal('Signing in...');
  private readonly router = inject(Router);

  constructor() {
    createIdentityClient(undefined, { cacheLocation: 'localstorage' })
      .handleRedirectCallback()
      .then(() => this.router.navigateByUrl('/'))
      .catch((error: Error) => this.text.set(`Login failed: ${error.message}`));
  }
}
