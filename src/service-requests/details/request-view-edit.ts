import { computed, DestroyRef, Directive, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { getErrorMessage } from '../../core/clients/error-message';
import { buildProcedureHierarchy, type LinkedProcedure, ProcedureEditMode } from '../../core/records/procedures';
import type { ServiceRequest } from '../../core/records/service-requests';
import { CommonService } from '../../core/state/common-service';
import { MenuService } from '../../core/state/menu-service';
import { NotificationElementSettings } from '../../core/state/notification-element-settings';
import type { VxTooltip } from '../../kit/overlays/tooltip/vx-tooltip';
import { ProcedureService } from '../../procedures/procedure-service';
import { CommonOrderDetailsComponent } from './common-order-details';
import { type DetailsUse, mayEditCrucialFields } from './crucial-fields';

/** A value of the request itself, told above its sections. */
export interface HeadField {
  id: string;
  label: string;
  value?: string | null;
  /** Where the tooltip stands that tells the value whole. */
  tooltip?: VxTooltip['placement'];
  variation?: VxTooltip['variation'];
}

/**
 * One request beside or in place of its list: who asked for it, its procedures, and the sections below. The pane around it
 * switches editing on, takes the edited request from here and saves it.
 */
@Directive()
export abstract class RequestViewEdit {
  private readonly procedures = inject(ProcedureService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly common = inject(CommonService);

  readonly selectedRequest = input<ServiceRequest>();
  readonly isRequesterDetailsEditable = input(false);
  abstract readonly use: DetailsUse;

  readonly commonOrderDetailsRef = viewChild(CommonOrderDetailsComponent);
  readonly notificationElementSetting = new NotificationElementSettings();

  protected readonly headFields = computed(() => this.headFieldsOf(this.selectedRequest()));

  /** Whether the user has changed something above the sections. */
  readonly isFormTouched = signal(false);

  /** Another request, and beginning or ending an edit, take back what was chosen. */
  protected readonly start = computed(() => ({
    request: this.selectedRequest(),
    isEditing: this.isRequesterDetailsEditable(),
  }));
  /** The procedures to save: those of the last choice that could be looked up. */
  protected readonly addedProcedures = linkedSignal(() => this.start().request?.procedures ?? []);
  /** The ids now ticked. */
  private readonly userSelectedProcedures = linkedSignal(() => this.addedProcedures().map(({ id }) => id));
  protected readonly selectedProcedureList = linkedSignal(() =>
    (this.start().request?.procedures ?? []).map(buildProcedureHierarchy),
  );
  protected readonly allSelectedProceduresSelect = computed(() =>
    this.procedureConfig().isEdit === ProcedureEditMode.EDIT
      ? (this.selectedRequest()?.orderFormDetails?.allProcedures ?? [])
      : this.selectedProcedureList(),
  );
  protected readonly procedureConfig = computed(() => {
    this.start();
    return {
      label: 'Linked Procedure',
      accordion: true,
      isEdit: this.editCrucialFields() ? ProcedureEditMode.EDIT : ProcedureEditMode.DISABLE,
    };
  });

  constructor() {
    const menu = inject(MenuService);
    menu.activeMenuItem();
    menu.initializeAccessBar();
  }

  protected headFieldsOf(request: ServiceRequest | undefined): HeadField[] {
    return [
      { id: 'srFirstName', label: 'First Name', value: request?.requesterDetails?.firstName },
      { id: 'srLastName', label: 'Last Name', value: request?.requesterDetails?.lastName },
      { id: 'srStatus', label: 'Status', value: request?.status },
    ];
  }

  editCrucialFields(): boolean {
    return mayEditCrucialFields(this.selectedRequest(), this.isRequesterDetailsEditable(), this.use);
  }

  // For the pane

  getSelectedProcedures(): readonly string[] {
    return this.userSelectedProcedures();
  }

  /** A copy of the request as it was edited. */
  getUpdatedRequest(): ServiceRequest {
    const request = this.commonOrderDetailsRef()!.getUpdatedValueToSelectedRequest();
    return { ...request, procedures: structuredClone(this.addedProcedures()) };
  }

  cancelEdit(request: ServiceRequest): void {
    this.commonOrderDetailsRef()?.cancelEdit(request);
  }

  isTouched(): boolean {
    return this.isFormTouched() || (this.commonOrderDetailsRef()?.isTouched() ?? false);
  }

  isPlacing(): boolean {
    return this.commonOrderDetailsRef()?.isPlacing() ?? false;
  }

  clearTouched(): void {
    this.isFormTouched.set(false);
    this.commonOrderDetailsRef()?.clearTouched();
  }

  /** Whether nothing is marked that has to be mended before saving. */
  isValid(): boolean {
    return this.commonOrderDetailsRef()?.isValid() ?? true;
  }

  // Procedures

  protected onSelectProcedures(entries: readonly LinkedProcedure[]): void {
    this.isFormTouched.set(true);
    const ids = entries.map(({ procedureId }) => procedureId);
    this.userSelectedProcedures.set(ids);
    this.notificationElementSetting.setNotificationParam('', '', '', false);
    if (!ids.length) return;
    this.common.showLoadingSpinner('Updating');
    this.procedures
      .getProcedureDetailsById(this.selectedRequest()!.requesterId, ids)
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.common.hideLoadingSpinner()),
      )
      .subscribe({
        next: ({ data }) => this.addedProcedures.set(data),
        error: (error: unknown) => {
          // The ticks go back to what would be saved.
          this.selectedProcedureList.set(this.addedProcedures().map(buildProcedureHierarchy));
          this.userSelectedProcedures.set(this.addedProcedures().map(({ id }) => id));
          this.common.showSaveFlag$.next(false);
          this.notificationElementSetting.setNotificationParam('Error', getErrorMessage(error), 'error', true);
        },
      });
  }
}
