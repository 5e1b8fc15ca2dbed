import { inject, Injectable } from '@angular/core';
import { forkJoin, map, type Observable } from 'rxjs';
import type { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { statusQueryText, TAKEN_STATUSES } from '../../core/records/service-request-status';
import type { ServiceRequest } from '../../core/records/service-requests';
import { StoredState } from '../../core/stored/stored-state';
import { isAppointment, isUnderWay } from '../requests/status-flow';

/** Reads a specialist's appointments of some days, and behind them those that have no date or are still under way. */
@Injectable({ providedIn: 'root' })
export class AppointmentsReader {
  private readonly requests = inject(ServiceRequestService);
  private readonly stored = inject(StoredState);

  read(filter: ServiceRequestFilter): Observable<ServiceRequest[]> {
    // Asked for days, the service leaves out whatever has no date or was begun before them.
    const anyDay = { ...filter, startDate: null, endDate: null, statusList: TAKEN_STATUSES.map(statusQueryText) };
    return forkJoin([this.ask(filter), this.ask(anyDay)]).pipe(
      map(([dated, open]) => {
        const ids = new Set(dated.map(({ id }) => id));
        const others = open.filter((request) => !ids.has(request.id) && (!request.startDate || isUnderWay(request)));
        return [...dated, ...others].filter(isAppointment);
      }),
    );
  }

  private ask(filter: ServiceRequestFilter): Observable<ServiceRequest[]> {
    return this.requests
      .getFilteredServiceRequestOfHealthSpecialist(this.stored.user()?.id ?? '', filter)
      .pipe(map(({ data }) => data ?? []));
  }
}
