import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { workingOrganization } from '../../core/session/organization-label';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { StoredState } from '../../core/stored/stored-state';

/**
 * Leads from the address of a request that is not there to a list. Loading the page once more would not help: the request
 * was deleted, or belongs to another organization of the user.
 */
export function injectMissingRequest(list: string): () => void {
  const route = inject(ActivatedRoute);
  const router = inject(Router);
  const notices = inject(VxuiNotificationService);
  const { tab } = inject(StoredState);
  return () => {
    notices.showErrorNotification(`This service request does not exist in ${workingOrganization(tab)}`);
    void router.navigate([list], { relativeTo: route });
  };
}
