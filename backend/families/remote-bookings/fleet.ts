import type { AssetsCoveredServiceType, FleetSystemRecord } from '../../../src/core/records/remote-bookings.ts';
import type { Caller } from '../../endpoint.ts';
import type { Collection, Store } from '../../store.ts';

/** The equipment of one requester. */
export interface Fleet {
  systems: (FleetSystemRecord & { coveredBy: AssetsCoveredServiceType[] })[];
}

/** Fleets by organization and e-mail address of the requester. */
export function fleetsOf(store: Store): Collection<Fleet> {
  return store.collection('fleets');
}

/** The user that a token of the remote scanning service was made for. */
export type TokenHolder = Pick<Caller, 'id' | 'organization'>;

export const tokenAudience = 'remote-scanning';
