import type { ServiceRequest } from '../../core/records/service-requests';

/** What the search among requests suggests: each requester once. */
export function listRequesters(requests: readonly ServiceRequest[]): { id: string; name: string }[] {
  const names = new Map<string, string>();
  for (const { requesterId, requesterDetails } of requests) {
    if (names.has(requesterId)) continue;
    names.set(requesterId, `${requesterDetails?.firstName ?? ''} ${requesterDetails?.lastName ?? ''}`);
  }
  return [...names].map(([id, name]) => ({ id, name }));
}

/** The number at which the requester is called. Written without its leading 0, it needs the country code. */
export function requesterNumber({ requesterDetails }: ServiceRequest): string | undefined {
  const { countryCode = '', contactNumber } = requesterDetails ?? {};
  return contactNumber && !/^[+0]/.test(contactNumber) ? countryCode + contactNumber : contactNumber;
}
