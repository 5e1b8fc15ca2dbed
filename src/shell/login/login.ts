import { Component, inject, signal } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { StoredState } from '../../core/session/stored-state';

@Component({
  selector: 'app-login',
  template: `
    <main>
      <h1>Orvanta</h1>
      @if (name(); as name) {
        <p>{{ name }}</p>
        <button type="button" (click)="logout()">Logout</button>
      } @else {
        <button type="button" (click)="login()">Login</button>
      }
    </main>
  `,
})
export class LoginComponent {
  protected readonly name = signal('');
  private readonly auth = inject(AuthService);
  private readonly stored = inject(StoredState);

  constructor() {
    void this.checkAccount();
  }

  protected login(): void {
    void this.auth.login();
  }

  protected logout(): void {
    void this.auth.logout();
  }

  private async checkAccount(): Promise<void> {
    if (await this.auth.isAuthenticatedAsync()) this.name.set((await this.stored.get('loggedInEmailId')) ?? '');
  }
}
