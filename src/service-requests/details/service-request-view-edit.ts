import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, inject, linkedSignal, signal, TemplateRef } from '@angular/core';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { sumProcedureDurations } from '../../core/records/procedures';
import type { WireStatus } from '../../core/records/service-request-status';
import type { ServiceRequest } from '../../core/records/service-requests';
import type { NotificationModel } from '../../core/state/notification-element-settings';
import { readInstant } from '../../core/time/texts';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { UiKitModule } from '../../kit/angular';
import { ProcedureListComponent } from '../../procedures/procedure-list';
import { TagsComponent } from '../../tags/tags';
import { CommonOrderDetailsComponent } from './common-order-details';
import { ReadFieldComponent } from '../../core/ui/read-field';
import { type HeadField, RequestViewEdit } from './request-view-edit';
import { RequesterOrderFormsComponent } from './requester-order-forms';

/** What an administrator may set a request to once it has left "Requested", in any order. */
const statuses: readonly { value: WireStatus; label: string }[] = [
  { value: 'Requested', label: 'Requested' },
  { value: 'OnTheWay', label: 'On The Way' },
  { value: 'Arrived', label: 'Arrived' },
  { value: 'Started', label: 'Started' },
  { value: 'Completed', label: 'Completed' },
];

/**
 * One request as administrators see it. The panel that assigns a health specialist comes from the page around, as a
 * template inside this element; it is drawn anew, and given the request, each time its dialog opens.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'service-request-view-edit',
  imports: [
    CommonOrderDetailsComponent,
    NgTemplateOutlet,
    NotificationElementComponent,
    ProcedureListComponent,
    ReadFieldComponent,
    RequesterOrderFormsComponent,
    TagsComponent,
    UiKitModule,
  ],
  templateUrl: './service-request-view-edit.html',
  styleUrl: './request-view-edit.css',
})
export class ServiceRequestViewEditComponent extends RequestViewEdit {
  readonly use = 'serviceRequestAdmin';
  protected readonly screen = this.common.screen;
  protected readonly statuses = statuses;
  protected readonly assignmentPanel = contentChild(TemplateRef<{ $implicit: ServiceRequest }>);

  protected readonly isRequestedState = computed(() => this.selectedRequest()?.status === 'Requested');
  /** The status to save. */
  private readonly changedStatus = linkedSignal(() => this.start().request?.status);
  /** Nobody is assigned any more once the appointment has begun. */
  protected readonly showAssignButton = computed(() => {
    const start = readInstant(this.start().request?.startDate);
    return !start || Date.now() <= start.epochMilliseconds;
  });
  protected readonly procedureDuration = computed(() =>
    this.addedProcedures().length && !this.getSelectedProcedures().length
      ? '0 mins'
      : sumProcedureDurations(this.addedProcedures()),
  );
  /** The dialog with the assignment panel is open. */
  protected readonly isAssign = signal(false);

  constructor() {
    super();
    inject(ServiceRequestService).isEditModeFlag$.next(false);
  }

  protected override headFieldsOf(request: ServiceRequest | undefined): HeadField[] {
    const more: HeadField[] = [
      {
        id: 'Telephone',
        label: 'Telephone',
        value: request?.requesterDetails?.contactNumber,
        tooltip: 'bottom',
        variation: 'long',
      },
      { id: 'createdBy', label: 'Created by', value: request?.createdByUser, tooltip: 'bottom', variation: 'long' },
      { id: 'srProcedures', label: 'Assigned To', value: request?.healthSpecialistId, tooltip: 'bottom-left' },
    ];
    return [...super.headFieldsOf(request), ...more.filter(({ value }) => value)];
  }

  override getUpdatedRequest(): ServiceRequest {
    const request = super.getUpdatedRequest();
    return { ...request, status: this.changedStatus() ?? request.status };
  }

  protected setStatus(value: string): void {
    this.changedStatus.set(value as WireStatus);
    this.isRequestStatusModified();
  }

  protected isRequestStatusModified(): void {
    this.isFormTouched.set(true);
  }

  /** Shows what the assignment panel reports. */
  isAssignment(notice: NotificationModel): void {
    const { notificationLabel, notificationMsg, notificationType, notificationFlg } = notice;
    this.notificationElementSetting.setNotificationParam(
      notificationLabel,
      notificationMsg,
      notificationType,
      notificationFlg,
    );
  }

  protected closeNotification(): void {
    this.common.serviceRequestNotificationCloseFlag$.next(true);
    const { notificationMsg } = this.notificationElementSetting.notification();
    if (notificationMsg === 'Health Specialist assigned to service request successfully') this.isAssign.set(false);
  }
}
