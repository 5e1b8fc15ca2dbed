import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, Resolve } from '@angular/router';
import { catchError, map, type Observable, of, take } from 'rxjs';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { ServiceRequest } from '../../core/records/service-requests';
import { StoredState } from '../../core/stored/stored-state';

/**
 * Finds the request that an address names among those of the signed-in specialist: null when it is not there, and undefined
 * when they could not be read.
 */
@Injectable({ providedIn: 'root' })
export class HealthSpecialistRequestResolver implements Resolve<ServiceRequest | null | undefined> {
  private readonly requests = inject(ServiceRequestService);
  private readonly stored = inject(StoredState);

  resolve(route: ActivatedRouteSnapshot): Observable<ServiceRequest | null | undefined> {
    return this.read(route).pipe(
      catchError((error: unknown) => {
        console.error(error);
        return of(undefined);
      }),
    );
  }

  read(route: ActivatedRouteSnapshot): Observable<ServiceRequest | null> {
    const wanted = route.paramMap.get('serviceRequestId');
    const filter = Object.assign(new ServiceRequestFilter(), {
      maxItemCount: 1000,
      selectedTagList: '',
      sortBy: '',
      statusList: null,
      startDate: '',
      endDate: '',
      SearchByIDorOrderForm: wanted || null,
    });
    return this.requests.getFilteredServiceRequestOfHealthSpecialist(this.stored.user()?.id ?? '', filter).pipe(
      take(1),
      // The search also finds requests by the name of their order form.
      map(
        ({ data = [] }) =>
          data.find(({ id }) => id === wanted) ??
          data.find(({ customUniqueRequestId }) => customUniqueRequestId === wanted) ??
          null,
      ),
    );
  }
}
