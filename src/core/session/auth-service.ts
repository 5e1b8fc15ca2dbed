import { inject, Injectable } from '@angular/core';
import type {
  Auth0Client,
  IdToken,
  LogoutOptions,
  RedirectLoginOptions,
  RedirectLoginResult,
} from '@auth0/auth0-spa-js';
import { firstValueFrom, ReplaySubject } from 'rxjs';
import { Device } from '../state/device';
import { createIdentityClient } from './identity-client';
import { parseJwt } from './parse-jwt';
import { PlatformService } from './platform/platform-service';
import { StoredState } from '../state/stored-state';

/** What a sign-in carries through to its end. */
export interface SignInState {
  /** The address that the user had asked for. */
  target?: string;
  /** The stronger sign-in was asked for. */
  isStepUp?: boolean;
}

/** The page to open after a sign-in. */
export interface RedirectState {
  url?: string;
  data?: unknown;
}

/** The sign-in at the identity provider, and whether it still holds. */
@Injectable({ providedIn: 'root' })
export class AuthService {
  private readonly stored = inject(StoredState);
  private readonly platform = inject(PlatformService);
  private readonly device = inject(Device);
  private readonly signedIn$ = new ReplaySubject<boolean>(1);
  private client: Auth0Client | undefined;
  private redirectState: RedirectState = {};

  /** Silent until the stored state has been read; hands its last value to each new listener. */
  readonly isAuthenticated$ = this.signedIn$.asObservable();

  constructor() {
    this.readSignedIn().catch((error: unknown) => {
      console.error(error);
      // Guards wait for the first value; without one every page would stay empty.
      this.signedIn$.next(false);
    });
  }

  /** Signed in with a token that has not expired. An expired one ends the sign-in on this device. */
  async isAuthenticatedAsync(): Promise<boolean> {
    if (!(await firstValueFrom(this.isAuthenticated$))) return false;
    if (hasExpired(await this.stored.get('token'))) {
      await this.forget();
      return false;
    }
    return true;
  }

  /** `acrValues` "aal2" asks for the stronger sign-in. */
  async login(options: RedirectLoginOptions<SignInState> = {}, acrValues?: string): Promise<void> {
    const authorizationParams = { ...options.authorizationParams, acr_values: acrValues };
    this.inBackground(this.platform.login(this.getAuthClient(), { ...options, authorizationParams }));
  }

  async logout(options?: LogoutOptions): Promise<void> {
    await this.stored.clear();
    this.inBackground(this.platform.logout(this.getAuthClient(), options));
    this.signedIn$.next(false);
  }

  /** Completes the sign-in from the address to which the identity provider has returned. */
  async handleRedirectCallback(): Promise<RedirectLoginResult<SignInState>> {
    const result = await this.getAuthClient().handleRedirectCallback<SignInState>();
    await this.stored.set('auth0.is.authenticated', 'true');
    await this.readSignedIn();
    return result as RedirectLoginResult<SignInState>;
  }

  /**
   * Somebody has signed in anew. What was kept of a former user goes: the sign-in may still hold, or have ended in
   * another tab, which could not clear what this one keeps.
   */
  async changeUser(): Promise<void> {
    await this.stored.clear();
    await this.stored.set('auth0.is.authenticated', 'true');
  }

  /** The claims of the identity token; nothing after a reload, because the client keeps them in memory only. */
  getIdTokenAsync(): Promise<IdToken | undefined> {
    return this.getAuthClient().getIdTokenClaims();
  }

  setRedirectStateUrl(url: string, data?: unknown): void {
    this.redirectState = { url, data };
  }

  getRedirectStateUrl(): RedirectState {
    return this.redirectState;
  }

  getAuthClient(): Auth0Client {
    const phonePage = this.device.isNativeMobileApp() ? `${location.origin}/callback` : undefined;
    return (this.client ??= createIdentityClient(phonePage));
  }

  parseJwt<T extends object>(token: string): T {
    return parseJwt<T>(token);
  }

  private async readSignedIn(): Promise<void> {
    this.signedIn$.next((await this.stored.get('auth0.is.authenticated')) === 'true');
  }

  private async forget(): Promise<void> {
    await this.stored.clear();
    this.signedIn$.next(false);
  }

  /** The page is about to be left for the identity provider; nobody waits for that. */
  private inBackground(step: Promise<void>): void {
    step.catch((error: unknown) => console.error(error));
  }
}

/** A token that is missing or cannot be read counts as expired. */
function hasExpired(token: string | null): boolean {
  try {
    const { exp } = parseJwt<{ exp: number }>(token ?? '');
    return !(exp * 1000 > Date.now());
  } catch {
    return true;
  }
}
