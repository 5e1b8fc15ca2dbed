import type { ServiceRequest } from './service-requests.ts';

/** The moment since which a request waits for somebody to accept it: its creation, or when it was last handed back. */
export function openSince({ creationTime, statusChangeHistory }: ServiceRequest): string {
  const opened = statusChangeHistory?.findLast(({ statusName }) => statusName === 'Requested');
  return opened?.statusChangeTimestamp || creationTime;
}
