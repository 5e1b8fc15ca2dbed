import { appointmentOf } from '../../../src/core/records/appointment-span.ts';
import { openSince } from '../../../src/core/records/open-since.ts';
import type {
  EscalationLevel,
  OrderFormConfig,
  ServiceRequestDurationType,
} from '../../../src/core/records/order-forms.ts';
import { TAKEN_STATUSES } from '../../../src/core/records/service-request-status.ts';
import type { ServiceRequest } from '../../../src/core/records/service-requests.ts';
import type { Span } from '../../../src/core/records/stored-week.ts';
import { temporalReady } from '../../../src/core/time/temporal.ts';
import { readInstant } from '../../../src/core/time/texts.ts';
import { isAdministrator, sameId } from '../../access.ts';
import { type Call, type Caller, Failure } from '../../endpoint.ts';
import type { Collection, Store } from '../../store.ts';
import { levelsOf, mayUse, orderFormsOf, withoutContacts } from '../order-forms/forms.ts';
import { type StoredUser, usersOf } from '../users/people.ts';

await temporalReady;

export interface StoredRequest extends ServiceRequest {
  /** Stored, because everybody who may use the form may see its requests. */
  orderFormId: string;
  orderFormConfig: OrderFormConfig;
  /** Specialists who have rejected the request. It is not offered to them again. */
  rejectedBy: string[];
}

export const procedureBased: ServiceRequestDurationType = { procedureBasedRequest: true, shiftBasedRequest: false };

export function requestsOf(store: Store): Collection<StoredRequest> {
  return store.collection('service-requests');
}

/** What a request tells of its requester. */
export function contactOf(requester: StoredUser): NonNullable<StoredRequest['requesterDetails']> {
  const { firstName, lastName, countryCode, contactNumber, address } = requester;
  return { firstName, lastName, countryCode, contactNumber, address };
}

/**
 * The request as it is now, with the present name and number of its requester. Somebody who has left keeps the last, also
 * after a new invitation, whose record has no number yet.
 */
function current(request: StoredRequest, requester: StoredUser | undefined, now: number): StoredRequest {
  if (!requester) return escalated(request, now);
  const present = contactOf(requester);
  const { countryCode, contactNumber, address } = request.requesterDetails ?? present;
  const requesterDetails = {
    ...present,
    ...(present.contactNumber ? {} : { countryCode, contactNumber }),
    address: present.address ?? address,
  };
  return escalated({ ...request, requesterDetails }, now);
}

/** The requests of an organization as they are now. */
export function currentRequests(store: Store, organization: string): StoredRequest[] {
  const now = Date.now();
  const users = new Map(
    usersOf(store)
      .all(organization)
      .map((user) => [user.id, user]),
  );
  return requestsOf(store)
    .all(organization)
    .map((request) => current(request, users.get(request.requesterId), now));
}

/** Stores the last name and number of a requester who leaves with the requests, which remain. */
export function keepContact(store: Store, { id, vendorName }: StoredUser): void {
  for (const request of currentRequests(store, vendorName)) {
    if (sameId(request.requesterId, id)) requestsOf(store).put(vendorName, request.id, request);
  }
}

/** The request in the address, which also contains its requester. */
export function requestIn({ store, caller, params }: Call): StoredRequest {
  const request = requestsOf(store).get(caller.organization, params['id']!);
  if (!request || !sameId(request.requesterId, params['requesterId'] ?? request.requesterId)) {
    throw new Failure(404, 'The service request does not exist any more');
  }
  return current(request, usersOf(store).get(caller.organization, request.requesterId), Date.now());
}

/**
 * The request as the caller may see it. Only administrators learn to whom it escalates, who has created it and taken its
 * steps, and who has rejected it, and why; all others learn who has cancelled it.
 */
export function answered(
  { caller }: Pick<Call, 'caller'>,
  { orderFormId: _, rejectedBy: __, ...request }: StoredRequest,
): ServiceRequest {
  if (isAdministrator(caller)) return request;
  const { createdByUser: ___, ...told } = request;
  return {
    ...told,
    requesterDetails: contactFor(caller, request),
    orderFormConfig: withoutContacts(request.orderFormConfig),
    statusChangeHistory: request.statusChangeHistory.map(({ updatedBy, ...step }) =>
      step.statusName === 'Cancelled' ? { ...step, updatedBy } : step,
    ),
    rejectionDetails: [],
  };
}

/** Specialists call the requester, but go to the facility. Of other requesters, a requester sees only the name. */
function contactFor(
  { role, id }: Caller,
  { requesterDetails, requesterId }: Pick<ServiceRequest, 'requesterDetails' | 'requesterId'>,
): ServiceRequest['requesterDetails'] {
  if (!requesterDetails || sameId(requesterId, id)) return requesterDetails;
  const { firstName, lastName, countryCode, contactNumber } = requesterDetails;
  return role === 'Requester'
    ? { firstName, lastName, contactNumber: '' }
    : { firstName, lastName, countryCode, contactNumber };
}

/**
 * Whether the caller may see the request. Requesters see their own and those of order forms that they may use,
 * administrators see all.
 */
function maySee(store: Store, caller: Caller, request: StoredRequest): boolean {
  if (isAdministrator(caller)) return true;
  if (caller.role !== 'Requester') return false;
  if (sameId(request.requesterId, caller.id)) return true;
  const form = orderFormsOf(store).get(caller.organization, request.orderFormId);
  return form !== undefined && mayUse(form, caller.id);
}

export function requireInsider({ store, caller }: Call, request: StoredRequest): void {
  if (!maySee(store, caller, request)) throw new Failure(403, 'You may not see this service request');
}

function waitOf({ waitingTime }: EscalationLevel): number {
  const [hours = 0, minutes = 0] = waitingTime.split(':').map(Number);
  return (hours * 60 + minutes) * 60_000;
}

/**
 * Escalates a request that nobody has accepted: a level is reached when the waiting times up to it have passed, unless
 * the appointment has begun by then. A path that is retried begins anew after its last level. Reached levels stay when
 * the request is accepted.
 */
export function escalated(request: StoredRequest, now: number): StoredRequest {
  const path = request.orderFormConfig.escalationConfig;
  const levels = levelsOf(request.orderFormConfig);
  if (request.status !== 'Requested' || !path || !levels.length) return request;
  const round = path.retryEscalation ? levels.reduce((sum, level) => sum + waitOf(level), 0) : 0;
  const end = Math.min(now, appointmentOf(request)?.from ?? Infinity);
  let due = readInstant(openSince(request))?.epochMilliseconds ?? Infinity;
  const escalationLevels = levels.map((level) => {
    due += waitOf(level);
    if (due > end) return level;
    const retries = round && Math.floor((end - due) / round);
    return { ...level, escalatedAt: new Date(due + retries * round).toISOString() };
  });
  const escalationConfig = { ...path, escalationLevels };
  return {
    ...request,
    isEscalated: request.isEscalated || escalationLevels.some((level) => level.escalatedAt),
    orderFormConfig: { ...request.orderFormConfig, escalationConfig },
  };
}

/** The request as if no level of its escalation path had been reached, for another wait. */
export function unescalated(request: StoredRequest): Pick<StoredRequest, 'isEscalated' | 'orderFormConfig'> {
  const { escalationConfig: path, ...config } = request.orderFormConfig;
  const escalationLevels = levelsOf(request.orderFormConfig).map(({ escalatedAt: _, ...level }) => level);
  return {
    isEscalated: false,
    orderFormConfig: { ...config, ...(path ? { escalationConfig: { ...path, escalationLevels } } : {}) },
  };
}

/**
 * Whether the caller may see a specialist's record, because the specialist has one of the requests that the caller may
 * see.
 */
export function mayMeet(store: Store, caller: Caller, specialistId: string): boolean {
  return requestsOf(store)
    .all(caller.organization)
    .some((request) => sameId(request.healthSpecialistId ?? '', specialistId) && maySee(store, caller, request));
}

/** The time of a moment in UTC, on the 24-hour clock but with AM or PM: "14:05 PM". */
export function clockText(moment: string): string {
  return `${moment.slice(11, 16)} ${moment.slice(11, 13) < '12' ? 'AM' : 'PM'}`;
}

export interface TakenAppointment extends Span {
  requestId: string;
}

/** The appointments that a specialist has accepted and not finished. */
export function takenAppointments(requests: readonly StoredRequest[], specialistId: string): TakenAppointment[] {
  return requests.flatMap((request) => {
    const taken = TAKEN_STATUSES.includes(request.status) && sameId(request.healthSpecialistId ?? '', specialistId);
    const span = taken && appointmentOf(request);
    return span ? [{ ...span, requestId: request.id }] : [];
  });
}
