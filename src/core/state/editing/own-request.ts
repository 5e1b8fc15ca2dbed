import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { Outcomes } from '../../clients/outcome';
import { ServiceRequestService, stepsOf } from '../../clients/service-request-service';
import type { ServiceRequest } from '../../records/service-requests';
import { VxuiNotificationService } from '../frame/vxui-notification-service';
import { changedLabel } from './merge';
import { movedOn } from './moved-on';
import { OpenPages } from './open-pages';

/** Checks a specialist's request before a step is taken, because the page may show an old version. */
@Injectable({ providedIn: 'root' })
export class OwnRequest {
  private readonly requests = inject(ServiceRequestService);
  private readonly outcomes = inject(Outcomes);
  private readonly notices = inject(VxuiNotificationService);
  private readonly pages = inject(OpenPages);

  /**
   * Reads the request again and returns whether it is unchanged. If not, the user is told, and the step must not be
   * taken: it would overwrite what has happened meanwhile.
   */
  isAsSeen(seen: ServiceRequest): Observable<boolean> {
    // Specialists have no call for a single request.
    const read = this.requests.getServiceRequestOfHealthSpecialist(seen.healthSpecialistId ?? '').pipe(
      map(({ data }) => {
        // What has changed may be the user's own step, whose answer got lost. The next one finds that out.
        if (this.outcomes.isInDoubt(stepsOf(seen.id))) return true;
        const now = data.find(({ id }) => id === seen.id);
        const text = now ? movedOn(seen, now) : 'The service request is no longer assigned to you.';
        if (text) this.notices.showErrorNotification(`${text} Nothing was saved.`, changedLabel);
        return !text;
      }),
    );
    return this.pages.whileSending(read);
  }
}
