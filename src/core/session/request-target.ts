import { environment } from '../environment';

/**
 * Whether the address lies below the base. Beginning with the same letters is not enough: "/username" does not lie
 * below "/user".
 */
function isBelow(address: string, base: string | undefined): boolean {
  if (!base) return false;
  const root = base.replace(/\/+$/, '');
  return address.startsWith(root) && /^([/?#]|$)/.test(address.slice(root.length));
}

/**
 * Who receives a request: the backend, the service of remote scanning, or anybody else, who must not see the user's
 * tokens. Outside services count as "other" even when they answer below the backend's address.
 */
export function targetOf(address: string): 'backend' | 'tessel' | 'other' {
  if (isBelow(address, environment.tesselAPIBaseURL)) return 'tessel';
  const outside = [
    environment.auth0Client.domain,
    environment.auth0MainTenant,
    environment.map.searchURL,
    environment.fleetImageBaseURL,
    environment.valdrenOnlineServicesURL,
    environment.appInsights?.endpointUrl,
    environment.whatfixURL,
  ];
  const isBackend = isBelow(address, environment.apiBaseUrl) && !outside.some((base) => isBelow(address, base));
  return isBackend ? 'backend' : 'other';
}
