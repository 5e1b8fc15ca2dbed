import type { ServiceRequest } from '../../core/records/service-requests';
import { ServiceRequestStatus, type WireStatus } from '../../core/records/service-request-status';

export interface StatusStep {
  label: string;
  /** What is sent for it. */
  status: WireStatus;
  /** Whether a request in this status can take the step. */
  isNext: (current: string) => boolean;
}

/** The order in which a health specialist moves a request. The first step is made by accepting it. */
export const HealthSpecialistStatusFlow: readonly StatusStep[] = [
  { label: ServiceRequestStatus.Assigned, status: 'Assigned', isNext: () => false },
  { label: ServiceRequestStatus.OnTheWay, status: 'OnTheWay', isNext: (current) => current === 'Assigned' },
  {
    label: ServiceRequestStatus.Arrived,
    status: 'Arrived',
    isNext: (current) => current.toLowerCase() === 'ontheway',
  },
  { label: ServiceRequestStatus.Started, status: 'Started', isNext: (current) => current === 'Arrived' },
  { label: ServiceRequestStatus.Completed, status: 'Completed', isNext: (current) => current === 'Started' },
];

const order = ['Started', 'OnTheWay', 'Arrived', 'Assigned', 'Completed'];

/** Given back, called off or not assigned any more, a request is no appointment. */
export function isAppointment({ status }: ServiceRequest): boolean {
  return order.includes(status);
}

/** Begun, and not completed yet. */
export function isUnderWay({ status }: ServiceRequest): boolean {
  return ['OnTheWay', 'Arrived', 'Started'].includes(status);
}

/** The requests that a specialist works on, sorted by their status. All others are left out. */
export function sortServiceRequests<T extends { status: string }>(requests: readonly T[]): T[] {
  return order.flatMap((status) => requests.filter((request) => request.status === status));
}

/** A request in a list, with the status that it had when it got its place. */
export type Place = Pick<ServiceRequest, 'id' | 'status'>;

/** Leaves requests in the order in which they show, and sorts new ones in among them. */
export function keepPlaces(requests: readonly ServiceRequest[], shown: readonly Place[]): Place[] {
  const former = new Map(shown.map(({ id, status }) => [id, status]));
  const places = requests.filter(isAppointment).map(({ id, status }) => ({ id, status: former.get(id) ?? status }));
  return sortIn(sortServiceRequests(places), shown);
}

/** The entries of a sorted list, but those that show already stay in the order in which they do. */
function sortIn<T extends { id: string }>(sorted: readonly T[], shown: readonly T[]): T[] {
  const [ids, former] = [sorted, shown].map((list) => new Set(list.map(({ id }) => id)));
  const staying = shown.filter(({ id }) => ids!.has(id)).values();
  return sorted.map((entry) => (former!.has(entry.id) ? staying.next().value! : entry));
}
