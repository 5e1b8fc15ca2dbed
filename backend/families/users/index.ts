import type { Endpoint } from '../../endpoint.ts';
import { requireOwn } from '../../access.ts';
import { recordsOfPerson } from './people.ts';

export const userEndpoints: Endpoint[] = [
  {
    method: 'GET',
    path: '/user/api/VendorUser/:email',
    mayCall: 'signedIn',
    duringSignIn: true,
    answer: (call) => {
      requireOwn(call, call.params['email']);
      const vendors = recordsOfPerson(call.store, call.caller.id).map((user) => ({ organizationId: user.vendorName }));
      return { data: { vendors } };
    },
  },
];
