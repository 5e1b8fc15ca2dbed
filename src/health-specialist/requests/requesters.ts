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
