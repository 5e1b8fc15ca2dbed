import { Auth0Client } from '@auth0/auth0-spa-js';
import { environment } from '../environment';

/**
 * As long as an identity token lives, in seconds. Whoever comes after that may be a colleague at the same computer: the
 * identity provider has to ask, although it may still know the last person for days.
 */
const longestSignIn = 10 * 60 * 60;

/** The client of the identity provider; in the phone app it returns to another page than the configured one. */
export function createIdentityClient(phonePage?: string): Auth0Client {
  const { redirect_uri, ...settings } = environment.auth0Client;
  // A phone belongs to one person, who need not sign in anew each day.
  const authorizationParams = phonePage ? { redirect_uri: phonePage } : { redirect_uri, max_age: longestSignIn };
  // The client, too, looks at the age of the sign-in, by the clock of the device. Some of those are set by hand.
  return new Auth0Client({ ...settings, authorizationParams, leeway: 60 * 60 });
}
