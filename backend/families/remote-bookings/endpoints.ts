import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { organizationsOf } from '../users/people.ts';
import { fleetsOf, type TokenHolder, tokenAudience } from './fleet.ts';

const tokenLifetime = 5 * 60;

function requireFeature({ store, caller }: Call): void {
  if (organizationsOf(store).get('', caller.organization)?.features?.includes('remote')) return;
  throw new Failure(403, 'Your organization does not book remote scanning');
}

export const remoteBookingEndpoints: Endpoint[] = [
  {
    method: 'GET',
    path: '/fleet/tessel_token',
    mayCall: ['Requester'],
    async answer(call) {
      requireFeature(call);
      const { id, organization } = call.caller;
      const holder: TokenHolder = { id, organization };
      const until = Math.floor(Date.now() / 1000) + tokenLifetime;
      return { access_token: await call.services.signer.sign({ ...holder }, { audience: tokenAudience, until }) };
    },
  },
  {
    method: 'GET',
    path: '/fleet/getEquipments',
    mayCall: ['Requester'],
    answer(call) {
      requireFeature(call);
      const { systems } = fleetsOf(call.store).get(call.caller.organization, call.caller.id) ?? { systems: [] };
      return { systems: systems.map(({ coveredBy, ...system }) => system) };
    },
  },
];
