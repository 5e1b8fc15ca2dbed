import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, defer, EMPTY, finalize, map, type Observable, of, startWith, switchMap, tap } from 'rxjs';
import { getErrorMessage } from '../../core/clients/error-message';
import { SentOnce } from '../../core/clients/sent-once';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { UserService } from '../../core/clients/user-service';
import type { OrderForm } from '../../core/records/order-forms';
import { ProcedureEditMode } from '../../core/records/procedures';
import type { ServiceRequestCreateRecord } from '../../core/records/service-requests';
import { type UserRecord, UserRole } from '../../core/records/users';
import { StoredState } from '../../core/state/stored/stored-state';
import { UtilsService } from '../../core/clients/utils-service';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { nextTurn } from '../../core/ui/directives/next-turn';
import { FieldMarks } from '../../core/ui/field-marks';
import { RecordFootComponent } from '../../core/ui/record-foot';
import { scrollPageToTop } from '../../core/ui/scroll-page-to-top';
import { sharedComponents } from '../../core/ui/shared-components';
import { kitElements } from '../../kit/angular';
import { MapComponent } from '../../maps/map';
import { UnplacedAddressComponent } from '../../maps/unplaced-address';
import { EnteredTimesComponent } from '../../order-forms/entered-times';
import { OrderFieldsComponent } from '../../order-forms/order-fields';
import { ProcedureListComponent } from '../../procedures/procedure-list';
import { ProcedureService } from '../../core/clients/procedure-service';
import { AppointmentDurationDetailsComponent } from './appointment-duration-details';
import { createRecord, formDataOf, type Requester } from './creation-record';
import { OrderEntry } from './order-entry';

const MAX_PROCEDURES = 25;

interface Notice {
  type: 'confirmation' | 'error';
  label: string;
  message: string;
  /** The id of the new request. */
  hiddentext?: string;
}

/** The order form that a requester, or an administrator for one, fills in to create a service request. */
@Component({
  selector: 'app-createorderform',
  imports: [
    AppointmentDurationDetailsComponent,
    EnteredTimesComponent,
    MapComponent,
    OrderFieldsComponent,
    ProcedureListComponent,
    RecordFootComponent,
    UnplacedAddressComponent,
    sharedComponents,
    kitElements,
  ],
  providers: [FieldMarks],
  templateUrl: './create-order-form.html',
  styleUrl: './create-order-form.css',
})
export class CreateOrderFormComponent {
  private readonly requests = inject(ServiceRequestService);
  private readonly procedureService = inject(ProcedureService);
  private readonly userService = inject(UserService);
  private readonly stored = inject(StoredState);
  private readonly notifications = inject(VxuiNotificationService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly destroyRef = inject(DestroyRef);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly appointments = viewChild(AppointmentDurationDetailsComponent);

  /** Undefined until an order form is picked. */
  readonly selectedOrderForm = input<OrderForm>();
  readonly isAdmin = input(false);
  /** The requesters for whom an administrator may use the form. */
  readonly users = input<readonly string[]>([]);
  readonly cancelForm = output<void>();

  protected readonly dialCodes = toSignal(inject(UtilsService).getDialCodes(), { initialValue: [] });
  protected readonly entry = new OrderEntry(this.selectedOrderForm, this.dialCodes);
  private readonly order = new SentOnce();
  readonly isFormTouched = this.entry.isChanged;
  /**
   * Whether a request was created from exactly these entries. "Create" is then disabled, or it would order them again.
   */
  private readonly isCreated = linkedSignal({
    source: () => [this.entry.entries(), this.onBehalfOf()],
    computation: () => false,
  });
  /** Whether leaving the form may lose something. */
  readonly isFormLoaded = computed(() => this.selectedOrderForm() !== undefined && !this.isCreated());

  protected readonly onBehalfOf = linkedSignal(() => this.users()[0]);
  private readonly requesterId = computed(() => (this.isAdmin() ? this.onBehalfOf() : this.stored.user()?.id));
  /** The record of the requester with `requesterId`. Undefined while it loads, so that nobody else's data is used. */
  private readonly requester = toSignal(
    toObservable(this.requesterId).pipe(switchMap((id) => (id ? this.getRequesterDetails(id) : of(undefined)))),
  );

  /** The request is being created. */
  readonly loaderFlag = signal(false);
  protected readonly isLeaving = signal(false);
  protected readonly notice = signal<Notice | undefined>(undefined);
  /** Whether the picked place is still being looked up. A request created now would be for the previous place. */
  private readonly isPlacing = signal(false);
  protected readonly isCreateEnabled = computed(
    () =>
      this.isFormTouched() && !this.isCreated() && !this.isPlacing() && (!this.isAdmin() || this.users().length > 0),
  );
  /** Why "Create" is disabled: the button tells it. */
  protected readonly obstacle = computed(() => {
    if (this.isAdmin() && !this.users().length) return 'Nobody may use this order form';
    return this.isFormTouched() ? undefined : 'Nothing has been entered yet';
  });
  protected readonly procedureConfig = {
    isEdit: ProcedureEditMode.EDIT,
    label: 'Procedure',
    showLinkProcedure: false,
    accordion: true,
  };

  /** Called by "Create". */
  submitForm(): void {
    if (this.loaderFlag() || !this.isValid()) return;
    this.loaderFlag.set(true);
    defer(() => this.getProceduresForServiceRequest(this.setServiceRequestDetails(this.currentRequester())))
      .pipe(
        switchMap((record) => this.createServiceRequest(record)),
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.loaderFlag.set(false)),
      )
      .subscribe();
  }

  /** Called by "Cancel". */
  cancelFormChanges(): void {
    if (this.isFormLoaded() && this.isFormTouched()) this.isLeaving.set(true);
    else this.cancelForm.emit();
  }

  protected cancelFormFromModal(): void {
    this.isLeaving.set(false);
    this.cancelForm.emit();
  }

  protected waitFor(place: Observable<void>): void {
    this.isPlacing.set(true);
    place.subscribe({ complete: () => this.isPlacing.set(false) });
  }

  protected navigateToListingPage(): void {
    const list = this.isAdmin() ? '../../serviceRequest/list' : '../orders';
    void this.router.navigate([list], { relativeTo: this.route });
  }

  /** Checks the fields first. While they have faults, the user is not yet told about missing procedures. */
  private isValid(): boolean {
    const appointments = this.appointments();
    appointments?.validate();
    const isComplete = this.entry.validate() && !appointments?.hasFaults();
    if (isComplete && !this.checkProcedureValidity()) return false;
    if (isComplete && !appointments?.checkForShiftDurationErrors()) return true;
    nextTurn(this.destroyRef, () => {
      const field = this.element.querySelector<HTMLElement>('[error]');
      // Else its message may stay behind the foot.
      field?.scrollIntoView({ block: 'center' });
      field?.focus({ preventScroll: true });
    });
    return false;
  }

  private checkProcedureValidity(): boolean {
    const { length } = this.entry.procedures();
    if (length > 0 && length <= MAX_PROCEDURES) return true;
    this.notifications.showErrorNotification(
      length
        ? `Maximum of only ${MAX_PROCEDURES} procedures can be added to an order`
        : 'Please select at least one procedure to create order',
    );
    return false;
  }

  private getRequesterDetails(id: string): Observable<UserRecord | undefined> {
    return this.userService.getUserByID(id, UserRole.Requester).pipe(
      map(({ data }) => data),
      startWith(undefined),
      catchError(() => of(undefined)),
    );
  }

  /** Read when the request is sent, because signed-in users may have changed their name since the form was opened. */
  private currentRequester(): Requester {
    const contact = this.requester();
    const person = this.isAdmin() ? contact : this.stored.user();
    return { id: this.requesterId() ?? '', firstName: person?.firstName, lastName: person?.lastName, contact };
  }

  private setServiceRequestDetails(requester: Requester): Omit<ServiceRequestCreateRecord, 'Procedures' | 'FormData'> {
    return createRecord(this.entry.entered(), requester);
  }

  private getProceduresForServiceRequest(
    record: Omit<ServiceRequestCreateRecord, 'Procedures' | 'FormData'>,
  ): Observable<ServiceRequestCreateRecord> {
    const ids = this.entry.procedures().map(({ procedureId }) => procedureId);
    return this.procedureService.getProceduresDetails(record.RequesterId, ids).pipe(
      map(({ data }) => ({ ...record, Procedures: data, FormData: formDataOf(this.entry.entered()) })),
      catchError((error: unknown) => {
        this.notifications.showErrorNotification(error);
        return EMPTY;
      }),
    );
  }

  private createServiceRequest(record: ServiceRequestCreateRecord): Observable<unknown> {
    const answer = this.order.send((headers) => this.requests.createServiceRequestWithOFRequest(record, headers));
    return answer.pipe(
      tap(({ data }) => {
        this.isCreated.set(true);
        const message = 'Service request raised successfully';
        this.notice.set({ type: 'confirmation', label: 'Success', message, hiddentext: data.id });
        scrollPageToTop();
      }),
      catchError((error: unknown) => {
        console.error(error);
        this.notice.set({ type: 'error', label: 'Error', message: getErrorMessage(error) });
        return EMPTY;
      }),
    );
  }
}
