import { Auth0Client, type Auth0ClientOptions } from '@auth0/auth0-spa-js';
import { environment } from '../environment';

/** The client of the identity provider; `redirectUri` is where it returns to, when not the configured page. */
export function createIdentityClient(
  redirectUri = environment.auth0Client.redirect_uri,
  options: Partial<Auth0ClientOptions> = {},
): Auth0Client {
  const { redirect_uri: _configured, ...settings } = environment.auth0Client;
  return new Auth0Client({ ...settings, authorizationParams: { redirect_uri: redirectUri }, ...options });
}
