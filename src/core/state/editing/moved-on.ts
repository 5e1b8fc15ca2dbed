import { statusText } from '../../records/service-request-status';
import type { ServiceRequest } from '../../records/service-requests';
import { conflictText } from './merge';

/** "Meanwhile the status was changed to On the way." */
export function toldStatus({ status }: { status: string }): string {
  return conflictText({ path: '/status', now: statusText(status) });
}

/** What the user can do where the step is still open. */
export const stepAgain = 'Press again to do it all the same.';

/**
 * What has become of a request since the user has seen it; nothing while it is as far, and with the same specialist. Whoever
 * takes a step with it is told first, and takes it all the same by another press.
 */
export function movedOn(seen: ServiceRequest, now: ServiceRequest): string | undefined {
  const { healthSpecialistId } = now;
  if (healthSpecialistId && healthSpecialistId !== seen.healthSpecialistId) {
    return `The service request has been assigned to ${healthSpecialistId} meanwhile.`;
  }
  return statusText(now.status) === statusText(seen.status) ? undefined : toldStatus(now);
}
