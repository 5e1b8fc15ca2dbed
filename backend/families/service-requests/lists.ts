import { appointmentOf } from '../../../src/core/records/appointment-span.ts';
import { readRecord } from '../../../src/core/records/form-data.ts';
import { type StatusCountKey, statusCountKey } from '../../../src/core/records/service-request-status.ts';
import type {
  ServiceRequest,
  ServiceRequestListResult,
  ServiceRequestOrderView,
  ServiceRequestFormData,
} from '../../../src/core/records/service-requests.ts';
import { requireOwn, requireOwnOrAdministrator, sameId } from '../../access.ts';
import { type Call, Failure } from '../../endpoint.ts';
import { found, listIn, momentIn, numberIn, orderIn, pageOf, sorted, type SortKey } from '../../lists.ts';
import { formsUsableBy } from '../order-forms/forms.ts';
import { isWithin } from '../procedures/tree.ts';
import { usersOf } from '../users/people.ts';
import { Matching } from './matching.ts';
import { answered, currentRequests, requestIn, requireInsider, type StoredRequest } from './requests.ts';

/** What lists of requests can be ordered by. */
export const orders = {
  appointmentdate: (request: StoredRequest) => request.startDate,
  creationdate: (request: StoredRequest) => request.creationTime,
};

export const newestFirst: SortKey<StoredRequest> = { value: orders.creationdate, descending: true };

/** For a search by id: exact matches come first, then ids that contain the text. */
function exactFirst(call: Call): SortKey<StoredRequest>[] {
  const text = call.query.get('searchbyidororderform')?.trim();
  const isExact = ({ id, customUniqueRequestId }: StoredRequest) => id === text || customUniqueRequestId === text;
  return text ? [{ value: (request) => (isExact(request) ? 0 : 1) }] : [];
}

type Restriction = (request: StoredRequest) => boolean;

/** Whether a request takes place between the moments that the caller asks for. */
function inRange(call: Call): Restriction {
  const [from, to] = [momentIn(call, 'MinDate'), momentIn(call, 'MaxDate')];
  if (from === undefined && to === undefined) return () => true;
  return (request) => isWithinRange(request, { from: from ?? -Infinity, to: to ?? Infinity });
}

/**
 * Filters requests by everything that lists have in common. The status is left out, because the counts need all of
 * them.
 */
export function restricted(
  call: Call,
  requests: readonly StoredRequest[],
  isInTime: Restriction = inRange(call),
): StoredRequest[] {
  const tags = new Set(listIn(call, 'Tags'));
  const procedures = new Set(listIn(call, 'Procedures'));
  const specialists = listIn(call, 'HealthSpecialists');
  const person = call.query.get('searchreq');
  const idOrForm = call.query.get('searchbyidororderform');
  return requests.filter((request) => {
    const { requesterDetails, healthSpecialistId } = request;
    const name = `${requesterDetails?.firstName ?? ''} ${requesterDetails?.lastName ?? ''}`;
    return (
      (!tags.size || (request.tags ?? []).some((tag) => tags.has(tag.id))) &&
      (!procedures.size || (request.procedures ?? []).some((procedure) => isWithin(procedure, procedures))) &&
      (!specialists.length || specialists.some((id) => sameId(id, healthSpecialistId ?? ''))) &&
      isInTime(request) &&
      found(person, request.requesterId, name, request.customUniqueRequestId) &&
      found(idOrForm, request.id, request.customUniqueRequestId, request.orderFormName)
    );
  });
}

function isWithinRange({ startDate, endDate }: StoredRequest, range: { from: number; to: number }): boolean {
  if (!startDate) return false;
  const [start, end] = [Date.parse(startDate), Date.parse(endDate ?? startDate)];
  // A shift that ends at midnight is none of the next day.
  return start <= range.to && (start >= range.from || end > range.from);
}

/** The counts that a request belongs to. An escalated one counts there, and also under its status. */
function keysOf(request: StoredRequest): StatusCountKey[] {
  return request.isEscalated ? [request.status, 'Escalated'] : [request.status];
}

export function withStatus(call: Call, requests: readonly StoredRequest[]): StoredRequest[] {
  const wanted = listIn(call, 'Status').map(statusCountKey);
  return wanted.length ? requests.filter((each) => keysOf(each).some((key) => wanted.includes(key))) : [...requests];
}

function counts(requests: readonly StoredRequest[]): Partial<Record<StatusCountKey, number>> {
  const result: Record<StatusCountKey, number> = {
    Requested: 0,
    Assigned: 0,
    OnTheWay: 0,
    Arrived: 0,
    Started: 0,
    Rejected: 0,
    Escalated: 0,
    Completed: 0,
    Cancelled: 0,
  };
  for (const key of requests.flatMap(keysOf)) result[key]++;
  return result;
}

function countedPage(call: Call, requests: readonly StoredRequest[]): ServiceRequestListResult {
  const rows = restricted(call, requests);
  const limit = numberIn(call, 'PageLimit');
  // The shifts of one order were created at the same moment.
  const by = [...exactFirst(call), orderIn(call, orders) ?? newestFirst, { value: orders.appointmentdate }];
  const { data, token } = pageOf(call, withStatus(call, rows), { by, size: limit > 0 ? limit : 50 });
  const isCounted = call.query.get('iscountrequired') === 'true';
  return {
    data: {
      serviceRequestList: data.map((request) => answered(call, request)),
      ...(isCounted ? { statusWiseCountCount: counts(rows) } : {}),
    },
    ...(token ? { token } : {}),
  };
}

export function listOfOrganization(call: Call): ServiceRequestListResult {
  return countedPage(call, currentRequests(call.store, call.caller.organization));
}

/** A requester's own requests, or those of all order forms that the requester may use. */
export function listOfRequester(call: Call): ServiceRequestListResult {
  const { store, caller, params, query } = call;
  const id = params['requesterId']!;
  requireOwnOrAdministrator(call, id);
  const forms = new Set(formsUsableBy(store, caller.organization, id).map((form) => form.id));
  const byForm = query.get('fetchbyorderformid') === 'true';
  const requests = currentRequests(store, caller.organization);
  return countedPage(
    call,
    requests.filter((request) => (byForm ? forms.has(request.orderFormId) : sameId(request.requesterId, id))),
  );
}

function uncounted(call: Call, requests: readonly StoredRequest[]): { data: ServiceRequest[] } {
  const rows = sorted(withStatus(call, restricted(call, requests)), [
    ...exactFirst(call),
    orderIn(call, orders) ?? { value: orders.appointmentdate },
  ]);
  const limit = numberIn(call, 'PageLimit');
  return { data: (limit > 0 ? rows.slice(0, limit) : rows).map((request) => answered(call, request)) };
}

export function listOfSpecialist(call: Call): { data: ServiceRequest[] } {
  const id = call.params['id']!;
  requireOwnOrAdministrator(call, id);
  const requests = currentRequests(call.store, call.caller.organization);
  return uncounted(
    call,
    requests.filter((request) => sameId(request.healthSpecialistId ?? '', id)),
  );
}

export function offers(call: Call): { data: ServiceRequest[] } {
  requireOwn(call, call.params['id']);
  const specialist = usersOf(call.store).get(call.caller.organization, call.caller.id);
  if (!specialist) throw new Failure(404, 'The health specialist does not exist any more');
  return uncounted(call, new Matching(call.store, call.caller.organization).offers(specialist));
}

/** One request, with some members of an older format that the read-only page still shows. */
export function single(call: Call): { data: ServiceRequestOrderView } {
  const request = requestIn(call);
  requireInsider(call, request);
  const form = readRecord<ServiceRequestFormData>(request.formData);
  const seen = answered(call, request);
  const { procedures = [], requesterDetails } = seen;
  const span = appointmentOf(request);
  const text = (moment: number) => new Date(moment).toISOString();
  const data: ServiceRequestOrderView = {
    ...seen,
    ...(span ? { appointmentDate: text(span.from), startTime: text(span.from), endTime: text(span.to) } : {}),
    services: procedures.map((procedure) => procedure.name),
    address: requesterDetails?.address ?? null,
    contactNo: requesterDetails?.contactNumber ?? '',
    note: form?.appointmentDetail?.additionalNotes ?? '',
  };
  return { data };
}
