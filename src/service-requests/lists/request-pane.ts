import {
  computed,
  DestroyRef,
  Directive,
  effect,
  inject,
  input,
  output,
  type Signal,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { finalize, map, type Observable, switchMap, tap } from 'rxjs';
import { getErrorMessage } from '../../core/clients/error-message';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { withFormData } from '../../core/records/form-data';
import type { ServiceRequest } from '../../core/records/service-requests';
import { CommonService } from '../../core/state/common-service';
import { NotificationElementSettings, type NotificationModel } from '../../core/state/notification-element-settings';
import { VxuiNotificationService } from '../../core/state/vxui-notification-service';
import { setAppointmentStartEnd } from '../../core/time/appointment-times';
import { TzService } from '../../core/time/tz-service';
import { creatingPatchDoc } from '../details/request-patch';
import type { RequestViewEdit } from '../details/request-view-edit';

const updated = 'Service request updated successfully.';

/**
 * The working area below the filters: the rows beside the selected request, or on narrow screens one of the two. It
 * saves the edited request and asks before edits are lost. The subclasses hold texts and what follows a save.
 */
@Directive()
export abstract class RequestPane {
  private readonly requests = inject(ServiceRequestService);
  private readonly notices = inject(VxuiNotificationService);
  protected readonly common = inject(CommonService);
  readonly screen = this.common.screen;

  readonly serviceRequestList = input<readonly ServiceRequest[]>([]);
  /** The request as it was loaded; only the page changes it. */
  readonly selectedRequest = input<ServiceRequest>();
  readonly isDeletedEvent = output<NotificationModel>();
  readonly isCancelledEvent = output<NotificationModel>();
  /** Narrow screens: whether the rows show, and not one request. */
  readonly showSwitch = output<boolean>();
  readonly backButton = output<boolean>();

  abstract readonly title: string;
  abstract readonly saveLabel: string;
  abstract readonly saveId: string;
  abstract readonly noticeId: string;
  protected abstract readonly details: Signal<RequestViewEdit | undefined>;
  /** What is still to be done for a request that was just saved. */
  protected abstract afterSave(saved: ServiceRequest): Observable<unknown>;

  readonly isEditModeOn = signal(false);
  /** What waits for the answer whether edits may be lost: giving up the edit, or moving on to another request. */
  readonly question = signal<'cancel' | ServiceRequest | null>(null);
  readonly notificationElementSetting = new NotificationElementSettings();
  /** The spinner may come too late for the second click of a double click. */
  private isSaving = false;

  private readonly isListShown = toSignal(this.common.showAccessBarFlag$, { requireSync: true });
  /** An edit stays on the screen when the window becomes narrow. */
  readonly showListView = computed(() => this.screen.isDesktopView || (this.isListShown() && !this.isEditModeOn()));
  readonly showDetails = computed(() => this.screen.isDesktopView || !this.showListView());
  readonly canEdit = computed(() => {
    const request = this.selectedRequest();
    return !this.isEditModeOn() && Boolean(request?.formData && request.orderFormDetails);
  });

  /** A place that is saved too early would be the former one. */
  readonly canSave = computed(() => this.isFormFieldTouched() && !this.details()?.isPlacing());

  constructor() {
    inject(TzService).getCurrentUserTimezoneDetails();
    effect(() => {
      const isListShown = this.showListView();
      if (isListShown) this.common.diableEditFlag$.next(false);
      this.showSwitch.emit(isListShown);
    });
    effect(() => {
      const request = this.selectedRequest();
      // Such a request may not be edited, also when the choice of another row has led to it.
      if (request?.formData && request.orderFormDetails && request.status !== 'Cancelled') return;
      untracked(() => this.setEditMode(false));
    });
    this.requests.isEditModeFlag$.next(false);
    inject(DestroyRef).onDestroy(() => {
      this.showRows();
      this.requests.isEditModeFlag$.next(false);
    });
  }

  /** Whether leaving would lose edits. */
  canDeactivate(): boolean {
    return this.isEditModeOn() && this.isFormFieldTouched();
  }

  isFormFieldTouched(): boolean {
    return this.details()?.isTouched() ?? false;
  }

  switchOnnEditMode(): void {
    this.setEditMode(true);
    this.details()?.clearTouched();
  }

  // Choosing a request

  onSelectedRequest(request: ServiceRequest): void {
    if (!this.screen.isDesktopView) {
      this.common.diableEditFlag$.next(true);
      this.common.showOneRecord$.next(true);
      this.common.showEditFlag$.next(false);
      this.common.showAccessBarFlag$.next(false);
    } else if (request.id !== this.selectedRequest()?.id && this.canDeactivate()) {
      this.question.set(request);
      return;
    }
    this.requests.setEmittedSelectedRequest.next(request);
  }

  // Giving up an edit

  cancelEdit(): void {
    if (this.canDeactivate()) this.question.set('cancel');
    else this.setEditModeOff();
  }

  leaveFormFromModal(): void {
    const question = this.question();
    this.question.set(null);
    if (question === 'cancel') this.setEditModeOff();
    else if (question) this.requests.setEmittedSelectedRequest.next(question);
    this.details()?.clearTouched();
  }

  cancelLeaveFormFromModal(): void {
    this.question.set(null);
  }

  // Saving

  onSubmit(): void {
    const [details, loaded] = [this.details(), this.selectedRequest()];
    if (!details || !loaded || this.isSaving) return;
    if (!details.getSelectedProcedures().length) {
      this.notices.showErrorNotification('Please select at least one procedure to update service request');
    } else if (!details.isValid()) {
      this.notices.showErrorNotification('Please enter valid input');
    } else {
      this.save(loaded, details);
    }
  }

  private save(loaded: ServiceRequest, details: RequestViewEdit): void {
    this.notificationElementSetting.setNotificationParam('', '', '', false);
    const edited = details.getUpdatedRequest();
    setAppointmentStartEnd(edited);
    this.isSaving = true;
    this.common.showLoadingSpinner('Updating');
    this.requests
      .updateServiceRequest(edited.id, edited.requesterId, creatingPatchDoc(loaded, edited))
      .pipe(
        map(({ data }) => withFormData(data)),
        tap((saved) => {
          details.clearTouched();
          this.setEditMode(false);
          this.requests.setEmittedSelectedRequest.next(saved);
        }),
        switchMap((saved) => this.afterSave(saved)),
        finalize(() => {
          this.isSaving = false;
          this.common.hideLoadingSpinner();
        }),
      )
      .subscribe({
        next: () => this.notificationElementSetting.setNotificationParam('Success', updated, 'confirmation', true),
        // The edits stay, so that they can be mended and saved again.
        error: (error: unknown) => {
          this.common.showSaveFlag$.next(false);
          this.notificationElementSetting.setNotificationParam('Error', getErrorMessage(error), 'error', true);
        },
      });
  }

  // Notices

  onCancelled(notice: NotificationModel): void {
    const { notificationLabel, notificationMsg, notificationType, notificationFlg } = notice;
    this.notificationElementSetting.setNotificationParam(
      notificationLabel,
      notificationMsg,
      notificationType,
      notificationFlg,
    );
    this.isCancelledEvent.emit(notice);
  }

  closeNotification(): void {
    if (this.notificationElementSetting.notification().notificationMsg === updated) {
      this.common.showCancelFlag$.next(true);
      this.showRows();
      this.backButton.emit(false);
    }
    this.common.serviceRequestNotificationCloseFlag$.next(true);
  }

  /** Brings the rows of a narrow screen back, and gives the header's icons free again. */
  private showRows(): void {
    this.common.diableEditFlag$.next(false);
    this.common.showEditFlag$.next(false);
    this.common.showOneRecord$.next(false);
    this.common.showAccessBarFlag$.next(true);
  }

  private setEditModeOff(): void {
    const loaded = this.selectedRequest();
    if (loaded) this.details()?.cancelEdit(structuredClone(loaded));
    this.details()?.clearTouched();
    this.setEditMode(false);
  }

  private setEditMode(isOn: boolean): void {
    if (this.isEditModeOn() === isOn) return;
    this.isEditModeOn.set(isOn);
    this.requests.isEditModeFlag$.next(isOn);
  }
}
