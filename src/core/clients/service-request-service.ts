import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Answer } from '../records/answers';
import type {
  AssignmentRequest,
  ServiceRequest,
  ServiceRequestAcceptance,
  ServiceRequestCreateRecord,
  ServiceRequestListResult,
  ServiceRequestPatch,
  ServiceRequestRejection,
  ServiceRequestStatusUpdate,
} from '../records/service-requests';
import { path } from './address';
import { Backend, type Path, type QueryValues } from './backend';
import { type ServiceRequestFilter, serviceRequestQuery } from './service-request-filter';

/** The client of service requests. Answers given as text hold JSON. The letter case of the paths is the backend's own. */
@Injectable({ providedIn: 'root' })
export class ServiceRequestService {
  private readonly backend = inject(Backend);

  // Lists

  getAllServiceRequestsWithCount(
    filter: ServiceRequestFilter,
    isCountRequired: boolean,
  ): Observable<ServiceRequestListResult> {
    return this.countedList('servicemanagement/api/serviceRequest', 'all', filter, { isCountRequired });
  }

  /** The requester's own requests, or with `fetchByOrderFormId` all of the order forms that the requester may use. */
  getServiceRequestByRequesterId(
    requesterId: string,
    filter: ServiceRequestFilter,
    isCountRequired: boolean,
    fetchByOrderFormId: boolean,
  ): Observable<ServiceRequestListResult> {
    return this.countedList(() => path`servicemanagement/api/serviceRequest/${requesterId}`, 'requester', filter, {
      isCountRequired,
      fetchByOrderFormId,
    });
  }

  getFilteredServiceRequestOfHealthSpecialist(
    healthSpecialistId: string,
    filter: ServiceRequestFilter,
  ): Observable<Answer<ServiceRequest[]>> {
    return this.ofHealthSpecialist(healthSpecialistId, serviceRequestQuery('healthSpecialist', filter));
  }

  getServiceRequestOfHealthSpecialist(healthSpecialistId: string): Observable<Answer<ServiceRequest[]>> {
    return this.ofHealthSpecialist(healthSpecialistId);
  }

  getAssignedServiceRequest(healthSpecialistId: string): Observable<Answer<ServiceRequest[]>> {
    return this.ofHealthSpecialist(healthSpecialistId);
  }

  /**
   * The open requests that are offered to the specialist. Even an answer with status 200 may hold an `errorMessage`.
   */
  getOpportunitiesForHealthSpecialist(
    healthSpecialistId: string,
    filter: ServiceRequestFilter,
  ): Observable<Answer<ServiceRequest[]> & { errorMessage?: string }> {
    return this.backend.json(
      'GET',
      () => path`servicemanagement/api/ServiceRequest/healthspecialist/opportunities/${healthSpecialistId}`,
      {
        query: serviceRequestQuery('opportunities', filter),
      },
    );
  }

  // One request

  /** Answers `data` with the new request's id. */
  createServiceRequestWithOFRequest(
    record: ServiceRequestCreateRecord,
    headers?: Record<string, string>,
  ): Observable<Answer<{ id: string }>> {
    return this.backend.json('POST', 'servicemanagement/api/servicerequest', { body: record, headers });
  }

  createServiceRequest(record: ServiceRequestCreateRecord): Observable<string> {
    return this.backend.text('POST', 'servicemanagement/api/servicerequest', { body: record });
  }

  getServiceRequestById(id: string, requesterId: string): Observable<Answer<ServiceRequest>> {
    return this.backend.json('GET', () => path`servicemanagement/api/serviceRequest/${id}/${requesterId}`);
  }

  updateServiceRequest(
    id: string,
    requesterId: string,
    patch: ServiceRequestPatch,
  ): Observable<Answer<ServiceRequest>> {
    return this.backend.json('PATCH', () => path`servicemanagement/api/servicerequest/${id}/${requesterId}`, {
      body: patch,
    });
  }

  editServiceRequest(record: ServiceRequest): Observable<unknown> {
    return this.backend.json('PUT', 'servicemanagement/api/servicerequest', { body: record });
  }

  /** Mind the order: the requester comes first here and last in the address. */
  deleteServiceRequest(requesterId: string, id: string): Observable<string> {
    return this.backend.text('DELETE', () => path`servicemanagement/api/serviceRequest/${id}/${requesterId}`);
  }

  updateServiceRequestStatus(statusUpdate: ServiceRequestStatusUpdate, id: string): Observable<unknown> {
    return this.backend.json('PUT', () => path`servicemanagement/api/serviceRequest/${id}/status`, {
      body: statusUpdate,
    });
  }

  /** Lets the backend record the mileage of a trip that has just begun. */
  updateMileage(id: string, healthSpecialistId: string): Observable<string> {
    return this.backend.text(
      'PATCH',
      () => path`servicemanagement/api/MapService/Mileage/${id}/${healthSpecialistId}`,
      { body: {} },
    );
  }

  // Finding a specialist

  /** Holds `data`: the `UserRecord`s of those who fit and have time. */
  getServiceRequestMatch(id: string, requesterId: string): Observable<string> {
    return this.backend.text('GET', () => path`servicemanagement/api/serviceRequest/${id}/matches/${requesterId}`);
  }

  /** Holds `data`: a `PartialMatchResult`. */
  getAllHealthSpecialistForTheServiceRequest(id: string, requesterId: string): Observable<string> {
    return this.backend.text(
      'GET',
      () => path`servicemanagement/api/serviceRequest/${id}/partialmatches/${requesterId}`,
    );
  }

  assignHealthSpecialistToServiceRequest(assignment: AssignmentRequest): Observable<string> {
    return this.backend.text('PUT', 'servicemanagement/api/servicerequest/assign', { body: assignment });
  }

  /** Assigns somebody who is not available at that time. */
  forcefullyAssignHealthSpecialistToServiceRequest(assignment: AssignmentRequest): Observable<string> {
    return this.backend.text('PUT', 'servicemanagement/api/servicerequest/forceassign', { body: assignment });
  }

  /** Accepts an offer. */
  updateOpportunity(healthSpecialistId: string, request: ServiceRequest): Observable<unknown> {
    const body: ServiceRequestAcceptance = { healthSpecialistId, serviceRequest: request };
    return this.backend.json('PUT', 'servicemanagement/api/ServiceRequest/accept', { body });
  }

  updateOpportunityForServiceRequestFormOrder(
    healthSpecialistId: string,
    request: ServiceRequest,
  ): Observable<unknown> {
    return this.updateOpportunity(healthSpecialistId, request);
  }

  rejectServiceRequest(id: string, requesterId: string, rejection: ServiceRequestRejection): Observable<unknown> {
    return this.backend.json('PUT', () => path`servicemanagement/api/servicerequest/reject/${id}/${requesterId}`, {
      body: rejection,
    });
  }

  private countedList(
    path: Path,
    list: 'all' | 'requester',
    filter: ServiceRequestFilter,
    flags: QueryValues,
  ): Observable<ServiceRequestListResult> {
    const query = { ...serviceRequestQuery(list, filter), PageLimit: filter.maxItemCount || 50, ...flags };
    return this.backend.json('GET', path, { query });
  }

  private ofHealthSpecialist(id: string, query?: QueryValues): Observable<Answer<ServiceRequest[]>> {
    return this.backend.json('GET', () => path`servicemanagement/api/serviceRequest/healthspecialist/${id}`, { query });
  }
}
