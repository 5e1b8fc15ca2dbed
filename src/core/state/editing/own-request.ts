import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ServiceRequestService } from '../../clients/service-request-service';
import type { ServiceRequest } from '../../records/service-requests';
import { VxuiNotificationService } from '../frame/vxui-notification-service';
import { changedLabel } from './merge';
import { movedOn } from './moved-on';

/** The requests of a specialist, who takes a step with one on a view that may be old. */
@Injectable({ providedIn: 'root' })
export class OwnRequest {
  private readonly requests = inject(ServiceRequestService);
  private readonly notices = inject(VxuiNotificationService);

  /**
   * Reads the request just before the step. False when it has moved on since the specialist has seen it, and once the
   * specialist has been told: the step would put it back.
   */
  isAsSeen(seen: ServiceRequest): Observable<boolean> {
    // Nothing answers a specialist a single request.
    return this.requests.getServiceRequestOfHealthSpecialist(seen.healthSpecialistId ?? '').pipe(
      map(({ data }) => {
        const now = data.find(({ id }) => id === seen.id);
        const text = now ? movedOn(seen, now) : 'The service request is no longer assigned to you.';
        if (text) this.notices.showErrorNotification(`${text} Nothing was saved.`, changedLabel);
        return !text;
      }),
    );
  }
}
