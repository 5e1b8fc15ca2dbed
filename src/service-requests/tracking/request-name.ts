import type { ServiceRequest } from '../../core/records/service-requests';
import { writeLocal } from '../../core/time/texts';

/** What tells a request from its neighbours: "X-Ray Hand, 1005, Mar 5, 2026 9:30 AM", in the device's zone. */
export function requestName({ procedures, customUniqueRequestId, startDate }: ServiceRequest): string {
  const names = (procedures ?? []).map(({ name }) => name);
  return [...names, customUniqueRequestId, writeLocal(startDate, 'MMM D, YYYY h:mm A')].filter(Boolean).join(', ');
}
