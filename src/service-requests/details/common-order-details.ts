import { Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { UserService } from '../../core/clients/user-service';
import type { UserRecord } from '../../core/records/users';
import { filledSections } from '../../order-forms/filled-sections';
import { TrackAssignmentStatusViewComponent } from '../tracking/track-assignment-status-view';
import { AppointmentDetailsViewEditComponent } from './appointment-details-view-edit';
import { CustomFieldsViewEditComponent } from './custom-fields-view-edit';
import { OrderingFacilityViewEditComponent } from './ordering-facility-view-edit';
import { PatientInformationViewEditComponent } from './patient-information-view-edit';
import { PatientRequirementsViewEditComponent } from './patient-requirements-view-edit';
import { openSections } from './request-fields';
import { RequestIncidentsComponent } from './request-incidents';
import { RequestSession } from './request-session';
import { SpecialistInformationViewEditComponent } from './specialist-information-view-edit';

/** Everything about the request of the page, section by section. */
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
  template: `
    @if (session.loaded(); as request) {
      @if (shown().has('appointmentDetail')) {
        <app-appointment-details-view-edit />
      }
      @if (shown().has('orderingFacility')) {
        <app-ordering-facility-view-edit />
      }
      @if (shown().has('patientInformation')) {
        <app-patient-information-view-edit />
      }
      @if (shown().has('patientRequirements')) {
        <app-patient-requirements-view-edit />
      }
      @if (shown().has('specialistInformation')) {
        <app-specialist-information-view-edit />
      }
      @if (shown().has('customFields')) {
        <app-custom-fields-view-edit />
      }
      @if (session.use === 'serviceRequestAdmin') {
        <app-request-incidents [request]="request" />
      }
      @if (request.statusChangeHistory) {
        <app-track-assignment-status-view
          [selectedRequest]="request"
          [showMileage]="specialist()?.mileageTrackerEnabled ?? false"
          [componentUsedIn]="session.use"
        />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1.75rem;
    }
  `,
})
export class CommonOrderDetailsComponent {
  private readonly users = inject(UserService);
  protected readonly session = inject(RequestSession);
  /** The sections to show. While editing, one that was emptied as a whole can be filled in again. */
  protected readonly shown = computed(() => {
    const request = this.session.loaded();
    if (!request) return new Set();
    return new Set([...filledSections(request), ...(this.session.isEditing() ? openSections(request) : [])]);
  });

  /** The assigned health specialist, once read. */
  readonly specialist = toSignal(
    toObservable(computed(() => this.session.loaded()?.healthSpecialistId)).pipe(
      switchMap((id) => (id ? this.readSpecialist(id) : of(undefined))),
    ),
  );

  private readSpecialist(id: string): Observable<UserRecord | undefined> {
    return this.users.getHSByID(id).pipe(
      map(({ data }) => data),
      startWith(undefined),
      catchError(() => of(undefined)),
    );
  }
}
