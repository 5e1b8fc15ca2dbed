import type { HttpErrorResponse } from '@angular/common/http';
import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, EMPTY, map } from 'rxjs';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { ServiceRequest } from '../../core/records/service-requests';
import { workingOrganization } from '../../core/session/organization-label';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { StoredState } from '../../core/stored/stored-state';
import { untilRead } from '../../core/time/poll';

/**
 * The request that the address names; null while it cannot be read. Leads to a list if it is not there. Loading the page
 * once more would not help then: the request was deleted, or belongs to another organization of the user.
 */
export function injectAddressedRequest(list: string): Signal<ServiceRequest | null | undefined> {
  const requests = inject(ServiceRequestService);
  const route = inject(ActivatedRoute);
  const router = inject(Router);
  const notices = inject(VxuiNotificationService);
  const { tab, user } = inject(StoredState);
  const { paramMap } = route.snapshot;
  const requesterId = paramMap.get('requesterId') ?? user()?.id ?? '';
  const read = () =>
    requests.getServiceRequestById(paramMap.get('id') ?? '', requesterId).pipe(
      map(({ data }) => data),
      catchError((error: HttpErrorResponse) => {
        if (error.status !== 404) throw error;
        notices.showErrorNotification(`This service request does not exist in ${workingOrganization(tab)}`);
        void router.navigate([list], { relativeTo: route });
        return EMPTY;
      }),
    );
  return toSignal(untilRead(read));
}
