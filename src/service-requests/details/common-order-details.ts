import { Component, computed, effect, inject, input, linkedSignal, untracked, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, map, of, startWith, switchMap } from 'rxjs';
import { UserService } from '../../core/clients/user-service';
import type { ServiceRequest } from '../../core/records/service-requests';
import { RecordDraft } from '../../core/state/record-draft';
import { UtilsService } from '../../core/state/utils-service';
import { fillAppointmentTexts } from '../../core/time/appointment-times';
import { TzService } from '../../core/time/tz-service';
import { FieldMarks } from '../../core/ui/field-marks';
import { areActiveSectionsValid } from '../../order-forms/order-form-errors';
import { OrdersViewEditCheck } from '../../order-forms/orders-view-edit-check';
import { TrackAssignmentStatusViewComponent } from '../tracking/track-assignment-status-view';
import { AppointmentDetailsViewEditComponent } from './appointment-details-view-edit';
import { type DetailsUse, mayEditCrucialFields } from './crucial-fields';
import { CustomFieldsViewEditComponent } from './custom-fields-view-edit';
import { OrderingFacilityViewEditComponent } from './ordering-facility-view-edit';
import { PatientInformationViewEditComponent } from './patient-information-view-edit';
import { PatientRequirementsViewEditComponent } from './patient-requirements-view-edit';
import { setDefaultDurationTypeIfNotAvailable } from './request-defaults';
import { RequestIncidentsComponent } from './request-incidents';
import { SpecialistInformationViewEditComponent } from './specialist-information-view-edit';

function draftOf(request: ServiceRequest): RecordDraft<ServiceRequest> {
  const start = structuredClone(request);
  fillAppointmentTexts(start);
  return new RecordDraft(request, start);
}

/** The texts of the duration type that was not chosen would contradict the others. */
function blankUnusedAppointment(request: ServiceRequest): void {
  const entry = request.formDataObj?.appointmentDetail;
  const type = request.serviceRequestDurationType;
  if (entry && type?.shiftBasedRequest) {
    Object.assign(entry, { startDate: '', startTime: '' });
  } else if (entry && type?.procedureBasedRequest) {
    Object.assign(entry, {
      shiftBasedStartDate: '',
      shiftBasedStartTime: '',
      shiftBasedEndDate: '',
      shiftBasedEndTime: '',
    });
  }
}

/** Everything about one request, section by section. It owns the working copy that the sections edit. */
@Component({
  selector: 'app-common-order-details',
  imports: [
    AppointmentDetailsViewEditComponent,
    CustomFieldsViewEditComponent,
    OrderingFacilityViewEditComponent,
    PatientInformationViewEditComponent,
    PatientRequirementsViewEditComponent,
    RequestIncidentsComponent,
    SpecialistInformationViewEditComponent,
    TrackAssignmentStatusViewComponent,
  ],
  providers: [FieldMarks],
  templateUrl: './common-order-details.html',
  styles: `
    :host {
      display: grid;
      gap: 1.75rem;
    }
  `,
})
export class CommonOrderDetailsComponent {
  private readonly users = inject(UserService);
  private readonly tz = inject(TzService);
  private readonly marks = inject(FieldMarks);
  protected readonly check = inject(OrdersViewEditCheck);

  readonly selectedRequest = input<ServiceRequest | null>();
  readonly componentUsedIn = input<DetailsUse>();
  readonly isRequesterDetailsEditable = input(false);

  readonly appointmentDetailsViewEdit = viewChild(AppointmentDetailsViewEditComponent);
  readonly orderingFacilityViewEdit = viewChild(OrderingFacilityViewEditComponent);
  readonly patientInformationViewEdit = viewChild(PatientInformationViewEditComponent);
  readonly patientRequirementViewEdit = viewChild(PatientRequirementsViewEditComponent);
  readonly specialistInformationViewEdit = viewChild(SpecialistInformationViewEditComponent);
  readonly customFieldsViewEdit = viewChild(CustomFieldsViewEditComponent);
  private readonly touchedFlags = computed(() => [
    this.appointmentDetailsViewEdit()?.isAppointmentDetailsFormTouched,
    this.orderingFacilityViewEdit()?.isOrderingFacilityFormTouched,
    this.orderingFacilityViewEdit()?.mapComponent()?.isMapFormFieldTouched,
    this.patientInformationViewEdit()?.isPatientInformationFormTouched,
    this.patientRequirementViewEdit()?.isPatientRequirementsFormTouched,
    this.specialistInformationViewEdit()?.isSpecialistInformationFormTouched,
    this.customFieldsViewEdit()?.isCustomFieldFormTouched,
  ]);

  protected readonly stored = computed(() => {
    const request = this.selectedRequest();
    return request ? setDefaultDurationTypeIfNotAvailable(request) : null;
  });
  /** The working copy. Another request or a cancelled edit brings a new one, a change of the edit mode does not. */
  readonly initialUserDetails = linkedSignal(() => {
    const request = this.stored();
    return request ? draftOf(request) : null;
  });

  protected readonly countryList = toSignal(
    inject(UtilsService)
      .getCountryList()
      .pipe(catchError(() => EMPTY)),
  );
  /** Whether the assigned health specialist tracks mileage. */
  protected readonly showMileage = toSignal(
    toObservable(computed(() => this.selectedRequest()?.healthSpecialistId)).pipe(
      switchMap((id) => (id ? this.readMileageFlag(id) : of(false))),
    ),
  );

  protected readonly isInSameTimeZone = computed(() =>
    this.tz.isInSameTimeZone(this.stored()?.facilityLocation?.timeZoneInfo?.displayName),
  );
  protected readonly timezoneMessage = computed(
    () =>
      'The appointment details are as per facility location time zone.' +
      (this.isInSameTimeZone() ? ' Your local time zone is the same as the facility location time zone.' : ''),
  );

  constructor() {
    this.tz.getCurrentUserTimezoneDetails();
    effect(() => {
      this.initialUserDetails();
      untracked(() => this.marks.clear());
    });
  }

  editCrucialFields(): boolean {
    return mayEditCrucialFields(this.stored(), this.isRequesterDetailsEditable(), this.componentUsedIn());
  }

  /** The edited request, for saving. */
  getUpdatedValueToSelectedRequest(): ServiceRequest {
    const request = structuredClone(this.initialUserDetails()!.value());
    blankUnusedAppointment(request);
    return request;
  }

  /** Drops the edit and begins anew with this request. */
  cancelEdit(request: ServiceRequest): void {
    this.initialUserDetails.set(draftOf(setDefaultDurationTypeIfNotAvailable(request)));
  }

  /** Whether the user has changed anything since `clearTouched`. */
  isTouched(): boolean {
    return this.touchedFlags().some((flag) => flag?.());
  }

  /** Whether the place that the user has picked is still being looked up. */
  isPlacing(): boolean {
    const map = this.orderingFacilityViewEdit()?.mapComponent();
    return Boolean(map?.isMapFormFieldTouched() && map.isPlacing());
  }

  clearTouched(): void {
    for (const flag of this.touchedFlags()) flag?.set(false);
  }

  /** Whether no field of an active section is marked, and a shift can be saved. */
  isValid(): boolean {
    const form = this.initialUserDetails()?.value().orderFormDetails;
    const isAppointmentValid = this.appointmentDetailsViewEdit()?.isValid() ?? true;
    return isAppointmentValid && areActiveSectionsValid(form?.configFormDataObj, this.marks);
  }

  private readMileageFlag(healthSpecialistId: string) {
    return this.users.getHSByID(healthSpecialistId).pipe(
      map(({ data }) => Boolean(data.mileageTrackerEnabled)),
      startWith(false),
      catchError(() => of(false)),
    );
  }
}
