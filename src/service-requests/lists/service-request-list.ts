import { Component, inject, input, viewChild } from '@angular/core';
import { type Observable, of } from 'rxjs';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { ServiceRequest } from '../../core/records/service-requests';
import { ServiceRequestViewEditComponent } from '../details/service-request-view-edit';
import { AssignServiceRequestComponent } from './assignment/assign-service-request';
import { RequestPane } from './request-pane';
import { RequestPaneFrameComponent } from './request-pane-frame';
import { ServiceRequestListViewComponent } from './service-request-list-view';

/** The administrator's rows beside the details of one request. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'service-request-list',
  imports: [
    AssignServiceRequestComponent,
    ServiceRequestViewEditComponent,
    RequestPaneFrameComponent,
    ServiceRequestListViewComponent,
  ],
  template: `
    <app-request-pane-frame [pane]="this">
      <service-request-list-view
        rows
        [serviceRequestList]="serviceRequestList()"
        [selectedSwitch]="selectedSwitch()"
        [selectedId]="selectedRequest()?.id"
        [hasChanges]="canDeactivate()"
        (selectedRequest)="onSelectedRequest($event)"
        (isDeletedEvent)="isDeletedEvent.emit($event)"
        (isCancelledEvent)="onCancelled($event)"
      />
      @if (showDetails()) {
        <service-request-view-edit
          #view
          details
          [selectedRequest]="selectedRequest()"
          [isRequesterDetailsEditable]="isEditModeOn()"
        >
          <ng-template let-request>
            <app-assign-service-request [requesterInput]="request" (isAssignEvent)="view.isAssignment($event)" />
          </ng-template>
        </service-request-view-edit>
      }
    </app-request-pane-frame>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class ServiceRequestListComponent extends RequestPane {
  private readonly client = inject(ServiceRequestService);
  /** The statuses that the list is filtered by. */
  readonly selectedSwitch = input<readonly string[]>([]);

  readonly title = 'Service request details';
  readonly saveLabel = 'Update';
  readonly saveId = 'updateForm';
  readonly noticeId = 'updateNotification';
  protected readonly details = viewChild(ServiceRequestViewEditComponent);

  /** Records the mileage of a specialist who is on the way. */
  protected afterSave({ id, status, healthSpecialistId }: ServiceRequest): Observable<unknown> {
    return status === 'OnTheWay' && healthSpecialistId ? this.client.updateMileage(id, healthSpecialistId) : of(null);
  }
}
