import { cors } from 'hono/cors';
import type { Services } from './endpoint.ts';

/** The headers that the application sends along. A gateway before real services has to allow the same. */
const headers = ['Authorization', 'Content-Type', 'vendor-id', 'MFAauthorization', 'token', 'idempotency-key'];
/** What the clients of the identity provider and of the map service send to these alone. */
const outsideHeaders = ['Auth0-Client', 'x-ms-client-id'];

/** Lets the application call from another address than the backend's, where ORIGIN says that it is served there. */
export function allowApplication({ origins }: Pick<Services, 'origins'>) {
  return cors({
    origin: (origin) => (origins().includes(origin) ? origin : null),
    allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    allowHeaders: [...headers, ...outsideHeaders],
    // Phones whose clock is wrong go by it.
    exposeHeaders: ['Date'],
    maxAge: 3600,
  });
}
