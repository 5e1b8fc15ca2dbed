import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, finalize, from, map, of, switchMap, tap } from 'rxjs';
import { path } from '../core/clients/address';
import { UserService } from '../core/clients/user-service';
import { environment } from '../core/environment';
import { type FleetEquipment, RemoteConstants, type RemoteServiceType } from '../core/records/remote-bookings';
import { UserRole } from '../core/records/users';
import { CommonService } from '../core/state/common-service';
import { StoredState } from '../core/state/stored-state';
import { VxuiNotificationService } from '../core/state/vxui-notification-service';
import { readDate, write } from '../core/time/texts';
import { LostEditsQuestionComponent } from '../core/ui/dialogs/lost-edits-question';
import { nextTurn } from '../core/ui/directives/next-turn';
import { NotificationElementComponent } from '../core/ui/notification-element';
import { scrollPageToTop } from '../core/ui/scroll-page-to-top';
import { UiKitModule } from '../kit/angular';
import { setServiceRequestDetails } from './booking-request';
import { type ContactFieldName, contactPeople, createContactForm } from './contact-fields';
import { DffFuncService } from './dff-func-service';
import { ProcedureSelectorComponent } from './procedure-selector';
import { TesselAvailabilityService } from './tessel-availability-service';
import { TesselEquipmentService } from './tessel-equipment-service';
import { TesselRequestService } from './tessel-request-service';
import {
  chosenSlots,
  createOnCallScehdule,
  createSlotsFromDayWiseSlots,
  type DaySlots,
  filteringDaySlots,
  OnCallKey,
  weekFrom,
} from './week';
import { WeekGridComponent } from './week-grid';

const { ServiceTypes, OnCallServiceType, OnCallShortDescription, StandardProcedures } = RemoteConstants;

const now = () => Temporal.Now.zonedDateTimeISO();

/** The form in which a requester books operators who scan or coach from afar. */
@Component({
  selector: 'app-createremoteorderform',
  imports: [
    LostEditsQuestionComponent,
    NotificationElementComponent,
    ProcedureSelectorComponent,
    ReactiveFormsModule,
    UiKitModule,
    WeekGridComponent,
  ],
  templateUrl: './create-remote-order-form.html',
  styleUrl: './create-remote-order-form.css',
})
export class CreateRemoteOrderFormComponent {
  private readonly fleetService = inject(DffFuncService);
  private readonly equipmentService = inject(TesselEquipmentService);
  private readonly availabilityService = inject(TesselAvailabilityService);
  private readonly requestService = inject(TesselRequestService);
  private readonly common = inject(CommonService);
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly destroyRef = inject(DestroyRef);
  private readonly removeIcon = viewChild<unknown, ElementRef<HTMLElement>>('removeIcon', { read: ElementRef });
  private readonly search = viewChild<unknown, ElementRef<HTMLElement>>('search', { read: ElementRef });
  private readonly card = viewChild.required<unknown, ElementRef<HTMLElement>>('card', { read: ElementRef });

  /** The requester leaves the form. */
  readonly cancelForm = output<void>();

  protected readonly serviceTypes = (Object.keys(ServiceTypes) as RemoteServiceType[]).sort();
  protected readonly contactPeople = contactPeople;
  protected readonly valdrenOnlineServicesURL = environment.valdrenOnlineServicesURL;
  protected readonly write = write;

  /** The name may have changed since sign-in. */
  private readonly userRecord = toSignal(
    inject(UserService)
      .getUserByID(this.stored.user()?.id ?? '', UserRole.Requester)
      .pipe(
        map(({ data: { id, firstName, lastName } }) => ({ id, firstName, lastName })),
        catchError(() => of(undefined)),
      ),
  );

  // Each answer belongs to one question: another choice drops the answer, and a read that is still open.

  protected readonly serviceType = signal<RemoteServiceType | undefined>(undefined);
  protected readonly isOnCall = computed(() => this.serviceType() === OnCallServiceType);

  private readonly fleet = rxResource({
    stream: () =>
      this.fleetService.getEquipmentData().pipe(
        tap((fleet) => {
          if (fleet.length) return;
          this.notices.showErrorNotification('No Equipments Found, Please try Logging into DuoformFleet System.');
        }),
        catchError((error: unknown) => {
          console.error(error);
          return of(undefined);
        }),
      ),
  });
  protected readonly isFleetLoading = this.fleet.isLoading;
  protected readonly showManageServicesLink = computed(() => !this.fleet.isLoading() && !this.fleet.value());

  private readonly covered = rxResource({
    params: () => {
      const [equipmentList, serviceType] = [this.fleet.value(), this.serviceType()];
      return equipmentList && serviceType && { equipmentList, type: ServiceTypes[serviceType].assetsCovered };
    },
    stream: ({ params: { equipmentList, type } }) =>
      this.equipmentService.getAssetsCovered(equipmentList, type).pipe(
        map((answer) => {
          const assets = answer?.assetsCovered ?? [];
          if (!assets.length) {
            this.notices.showErrorNotification(
              'No equipments found for the selected service type. Please try a different service type.',
            );
          }
          return equipmentList.filter(({ materialNumber, serialNumber }) =>
            assets.some((asset) => asset.materialNumber === materialNumber && asset.serialNumber === serialNumber),
          );
        }),
        catchError((error: unknown) => {
          console.error(error);
          this.notices.showErrorNotification(error);
          return of(undefined);
        }),
      ),
  });
  protected readonly isCoveredLoading = this.covered.isLoading;
  protected readonly disableEquipmentSelection = computed(() => this.covered.status() !== 'resolved');
  /** Two machines of a site can differ by their serial number alone. */
  protected readonly coveredEquipments = computed(() =>
    (this.covered.value() ?? []).map((equipment) => ({
      materialNumber: equipment.materialNumber,
      title: titleOf(equipment),
      equipment,
    })),
  );

  protected readonly selectEquipment = linkedSignal<unknown, FleetEquipment | undefined>({
    source: this.serviceType,
    computation: () => undefined,
  });
  protected readonly equipmentTitle = computed(() => titleOf(this.selectEquipment()!));
  /** The typed number stands for several machines. */
  protected readonly isAmbiguous = signal(false);
  /** None when there is none to be had. */
  protected readonly picture = linkedSignal(() => {
    const number = this.selectEquipment()?.materialNumber;
    return number && `${environment.fleetImageBaseURL}/${path`static/images/${number}.jpg`}`;
  });

  private readonly tickedProcedures = signal('');
  protected readonly selectedProcedures = computed(() =>
    this.isOnCall() ? Object.keys(StandardProcedures).join() : this.tickedProcedures(),
  );

  /** The day that the week begins with, as the date field writes it. */
  protected readonly selectedDateRange = linkedSignal({
    source: () => [this.serviceType(), this.selectEquipment(), this.selectedProcedures()],
    computation: () => '',
  });
  protected readonly canChooseDate = computed(() =>
    Boolean(this.serviceType() && this.selectEquipment() && this.selectedProcedures()),
  );
  private readonly question = computed(() => {
    const day = readDate(this.selectedDateRange());
    const [serviceType, equipment] = [this.serviceType(), this.selectEquipment()];
    if (!day || !serviceType || !equipment) return undefined;
    const { days, startDate, endDate } = weekFrom(day, now());
    const { service } = ServiceTypes[serviceType];
    const procedures = [this.selectedProcedures()];
    return { days, query: { startDate, endDate, country: equipment.country, serviceTypes: [service], procedures } };
  });
  protected readonly DateRange = computed(
    () => this.question()?.days ?? Array.from({ length: 7 }, (_, days) => now().toPlainDate().add({ days })),
  );
  private readonly week = rxResource({
    params: this.question,
    stream: ({ params: { days, query } }) =>
      this.availabilityService.getAvailableSlots(query).pipe(
        map((answer) => {
          if (answer?.issues) this.notices.showErrorNotification(answer.issues, 'Availability', 'long');
          return filteringDaySlots(answer?.availabilities ?? [], days, Temporal.Now.timeZoneId());
        }),
        catchError((error: unknown) => {
          console.error(error);
          this.notices.showErrorNotification('Something went wrong , please try again', 'Error', 'long');
          // The same date can be chosen again.
          this.selectedDateRange.set('');
          return of([]);
        }),
      ),
  });
  protected readonly isWeekLoading = this.week.isLoading;

  private readonly onCall = linkedSignal(() => (this.isOnCall() ? createOnCallScehdule(now()) : undefined));
  protected readonly dayWiseSlots = computed<readonly DaySlots[]>(() => {
    const onCall = this.onCall();
    return onCall ? [onCall] : (this.week.value() ?? []);
  });
  /** The keys of the chosen slots. */
  protected readonly chosen = linkedSignal<unknown, ReadonlySet<string>>({
    source: () => [this.question(), this.isOnCall()],
    computation: () => new Set(this.isOnCall() ? [OnCallKey] : []),
  });
  protected readonly selectedAppointmentSlots = computed(() => chosenSlots(this.dayWiseSlots(), this.chosen()));

  protected readonly contactFormGroup = createContactForm((control) => this.common.contactNumbervalidator(control));
  private readonly contacts = toSignal(this.contactFormGroup.valueChanges.pipe(map(() => this.typed())), {
    initialValue: this.typed(),
  });
  /** The short description that the form itself has written last. */
  private ownDescription = '';

  /** Everything that a booking is made of. */
  private readonly entered = computed(() =>
    JSON.stringify([
      this.serviceType(),
      this.selectEquipment(),
      this.selectedProcedures(),
      [...this.chosen()],
      this.contacts(),
    ]),
  );
  private readonly booked = signal<string | undefined>(undefined);
  /** As long as nothing is changed, a second press would book the same again. */
  private readonly isBooked = computed(() => this.booked() === this.entered());
  /** Whether leaving the form would lose something. */
  readonly isFormEdited = computed(
    () =>
      !this.isBooked() &&
      Boolean(
        this.serviceType() || this.selectedProcedures() || Object.values(this.contacts()).some((text) => text !== ''),
      ),
  );
  protected readonly validForm = computed(() => {
    this.contacts();
    return Boolean(
      this.contactFormGroup.valid && this.canChooseDate() && this.selectedAppointmentSlots().length && !this.isBooked(),
    );
  });
  /** The booking is under way. */
  readonly loaderFlag = signal(false);
  protected readonly isLeaving = signal(false);
  protected readonly notice = signal<object | undefined>(undefined);

  protected serviceTypeChanged(serviceType: RemoteServiceType): void {
    if (serviceType === this.serviceType()) {
      // What could not be read is asked for again.
      if (this.showManageServicesLink()) this.fleet.reload();
      else if (!this.covered.value()) this.covered.reload();
      return;
    }
    this.serviceType.set(serviceType);
    this.isAmbiguous.set(false);
    if (this.isOnCall()) this.tickedProcedures.set('');
    const { shortDescriptionControl } = this.contactFormGroup.controls;
    const isOwn = [this.ownDescription, ''].includes(shortDescriptionControl.value.trim());
    this.ownDescription = this.isOnCall() ? OnCallShortDescription : serviceType;
    if (isOwn) shortDescriptionControl.setValue(this.ownDescription);
  }

  /** Takes the suggestion that was chosen, or the one machine that a typed number stands for. */
  protected selectedEquipment(event: Event): void {
    const chosen = (event as CustomEvent<{ equipment: FleetEquipment } | null>).detail;
    const text = (event.target as HTMLElement & { value: string }).value.trim();
    const found = chosen
      ? [chosen]
      : this.coveredEquipments().filter(
          ({ materialNumber, equipment }) => text && [materialNumber, equipment.serialNumber].includes(text),
        );
    this.isAmbiguous.set(found.length > 1);
    if (found.length !== 1) return;
    this.selectEquipment.set(found[0]!.equipment);
    this.focusOn(this.removeIcon);
  }

  protected clearSearch(): void {
    this.selectEquipment.set(undefined);
    this.focusOn(this.search);
  }

  protected selectedProceduresChanged(procedures: string): void {
    this.tickedProcedures.set(procedures);
  }

  /** Chooses a slot, or gives it back. */
  protected selectedAppointment(key: string): void {
    this.chosen.update((chosen) => {
      const others = new Set(chosen);
      return others.delete(key) ? others : others.add(key);
    });
  }

  /** The icon that was pressed goes with its slot. */
  protected removeSlot(key: string): void {
    this.selectedAppointment(key);
    this.focusOn(this.card);
  }

  protected isInvalid(name: ContactFieldName | 'shortDescriptionControl', isNumber?: boolean): boolean {
    const { invalid, touched, dirty } = this.contactFormGroup.controls[name];
    return invalid && (touched || Boolean(isNumber && dirty));
  }

  protected submitQuoralRequest(): void {
    const [serviceType, equipment, user] = [this.serviceType(), this.selectEquipment(), this.stored.user()];
    if (!serviceType || !equipment || !user || !this.validForm() || this.loaderFlag()) return;
    // The form may have been open for longer than the half hour.
    if (this.isOnCall()) this.onCall.set(createOnCallScehdule(now()));
    const slots = createSlotsFromDayWiseSlots(this.dayWiseSlots(), this.chosen());
    const procedures = this.selectedProcedures();
    const booking = { serviceType, equipment, procedures, contacts: this.contacts(), slots };
    const entered = this.entered();
    this.loaderFlag.set(true);
    from(this.stored.get('loggedInUserQud'))
      .pipe(
        switchMap((qud) =>
          this.requestService.createBookingRequest(
            setServiceRequestDetails(booking, { ...user, ...this.userRecord() }, qud),
          ),
        ),
        finalize(() => this.loaderFlag.set(false)),
      )
      .subscribe({
        next: () => {
          this.booked.set(entered);
          this.notice.set({});
          scrollPageToTop();
        },
        error: (error: unknown) => {
          console.error(error);
          this.notices.showErrorNotification(error);
        },
      });
  }

  protected navigateToListingPage(): void {
    void this.router.navigate(['../orders'], { relativeTo: this.route });
  }

  protected cancelConfirmation(): void {
    if (this.isFormEdited()) this.isLeaving.set(true);
    else this.cancelForm.emit();
  }

  protected cancelClicked(isLeaving: boolean): void {
    this.isLeaving.set(false);
    if (isLeaving) this.cancelForm.emit();
  }

  private typed() {
    return this.contactFormGroup.getRawValue();
  }

  private focusOn(element: () => ElementRef<HTMLElement> | undefined): void {
    nextTurn(this.destroyRef, () => element()?.nativeElement.focus());
  }
}

function titleOf({ name, serialNumber }: FleetEquipment): string {
  return serialNumber ? `${name} (${serialNumber})` : name;
}
