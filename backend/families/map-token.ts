import type { Endpoint } from '../endpoint.ts';

const lifetime = 60 * 60;
export const mapAudience = 'maps';

/** The map control expects plain text: a well-formed token that has not expired. */
export const mapTokenEndpoints: Endpoint[] = [
  {
    method: 'GET',
    path: '/maps/token',
    mayCall: 'member',
    answer: async ({ services, caller }) => {
      const until = Math.floor(Date.now() / 1000) + lifetime;
      const token = await services.signer.sign({ sub: caller.id }, { audience: mapAudience, until });
      return new Response(token, { headers: { 'content-type': 'text/plain' } });
    },
  },
];
