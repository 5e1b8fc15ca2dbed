import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { ServiceRequest } from '../../core/records/service-requests';
import { organizationLabel } from '../../core/session/organization-label';
import { StoredState } from '../../core/state/stored/stored-state';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';

/** Accepts the request that a push message has offered. */
@Injectable({ providedIn: 'root' })
export class OfferAcceptance {
  private readonly requests = inject(ServiceRequestService);
  private readonly notices = inject(VxuiNotificationService);
  private readonly stored = inject(StoredState);

  async accept(healthSpecialistId: string, requestId: string): Promise<void> {
    try {
      const request = await this.getServiceRequestObject(healthSpecialistId, requestId);
      if (!request) {
        this.notices.showErrorNotification(this.absence());
        return;
      }
      await firstValueFrom(this.requests.updateOpportunity(healthSpecialistId, request));
      this.notices.showSuccessNotification('Request accepted successfully. Please view appointments to see it');
    } catch (error) {
      console.error(error);
      // Only the backend's refusal (400) has a text that is meant for the user.
      const isRefused = (error as Partial<HttpErrorResponse>).status === 400;
      this.notices.showErrorNotification(isRefused ? error : undefined);
    }
  }

  /** Messages come from all of the user's organizations, and do not say from which. */
  private absence(): string {
    const { tab } = this.stored;
    const [vendorId, vendors] = [tab.get('vendorId'), tab.get('Vendors')];
    if (!vendorId || !vendors || vendors.length < 2) return 'This service request is no longer open';
    return `This service request is not open in ${organizationLabel(vendorId)}. If another of your organizations has offered it, change to that one first.`;
  }

  private async getServiceRequestObject(userId: string, requestId: string): Promise<ServiceRequest | undefined> {
    const everything = Object.assign(new ServiceRequestFilter(), { maxItemCount: -1 });
    const lists = [
      () => this.requests.getAssignedServiceRequest(userId),
      () => this.requests.getOpportunitiesForHealthSpecialist(userId, everything),
    ];
    for (const read of lists) {
      const { data } = await firstValueFrom(read());
      const found = data?.find(({ id }) => String(id) === requestId);
      if (found) return found;
    }
    return undefined;
  }
}
