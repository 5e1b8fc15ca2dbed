import type { Endpoint } from '../endpoint.ts';
import { availabilityEndpoints } from './availability/endpoints.ts';
import { mapTokenEndpoints } from './map-token.ts';
import { notificationEndpoints } from './notifications/endpoints.ts';
import { orderFormEndpoints } from './order-forms/endpoints.ts';
import { preorderEndpoints } from './pre-orders/endpoints.ts';
import { procedureEndpoints } from './procedures/endpoints.ts';
import { remoteBookingEndpoints } from './remote-bookings/endpoints.ts';
import { serviceRequestEndpoints } from './service-requests/endpoints.ts';
import { tagEndpoints } from './tags.ts';
import { userEndpoints } from './users/index.ts';
import { versionEndpoints } from './versions.ts';

/** One line for each family. */
export const endpoints: Endpoint[] = [
  ...availabilityEndpoints,
  ...mapTokenEndpoints,
  ...notificationEndpoints,
  ...orderFormEndpoints,
  ...preorderEndpoints,
  ...procedureEndpoints,
  ...remoteBookingEndpoints,
  ...serviceRequestEndpoints,
  ...tagEndpoints,
  ...userEndpoints,
  ...versionEndpoints,
];
