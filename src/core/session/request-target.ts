import { environment } from '../environment';

/** Whether the address lies below the base, and not only begins with the same letters. */
function isBelow(address: string, base: string | undefined): boolean {
  if (!base) return false;
  const root = base.replace(/\/+$/, '');
  return address.startsWith(root) && /^([/?#]|$)/.test(address.slice(root.length));
}

/**
 * Who a request goes to: the backend, the interface of remote scanning, or anybody else. Outside services may answer
 * under the backend's address, and must not see the user's tokens all the same.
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
