import { Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, forkJoin, from, map, type MonoTypeOperatorFunction, type Observable, of, switchMap } from 'rxjs';
import { Backend } from '../../core/clients/backend';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { OrderFormService } from '../../core/clients/order-form-service';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { Answer } from '../../core/records/answers';
import { isStillAhead } from '../../core/records/appointment-span';
import type { EscalationLevel } from '../../core/records/order-forms';
import type { OvelPreorderForm } from '../../core/records/pre-orders';
import { statusQueryText, TAKEN_STATUSES } from '../../core/records/service-request-status';
import { fullName, type UserRecord, UserRole, VendorFeature } from '../../core/records/users';
import { FeatureService } from '../../core/session/feature-service';
import { ServerClock } from '../../core/session/server-clock';
import { naming } from '../../core/ui/deletion-effects';
import { kitElements } from '../../kit/angular';

const placed = ['Requested', 'Rejected', ...TAKEN_STATUSES] as const;

/** Says that something could not be found out. */
function orSay(text: string): MonoTypeOperatorFunction<string[]> {
  return catchError((error: unknown) => {
    console.error(error);
    return of([text]);
  });
}

const unknownWork = orSay('Whether work is still open could not be found out.');

/** Asks whether a user is to be deleted, and says what becomes of the work that is still open. */
@Component({
  selector: 'app-user-deletion',
  imports: [kitElements],
  template: `
    <vx-modal label="Delete" modalWidth="min(24rem, 94vw)" modalHeight="fit-content" sticky visible>
      <div>Are you sure you want to delete {{ fullName(user()) }}?</div>
      <div class="address">{{ user().id }}</div>
      <div role="status">
        @for (effect of effects(); track effect) {
          <p>{{ effect }}</p>
        }
      </div>
      <vx-button closes slot="footer" label="Cancel" color="secondary" (click)="closed.emit()" />
      <vx-button slot="footer" label="Yes" [disabled]="isBusy()" (click)="confirmed.emit()" />
    </vx-modal>
  `,
  styles: `
    .address {
      overflow-wrap: anywhere;
      color: var(--text-secondary);
    }
    [role='status'] {
      min-height: 2.5rem;
    }
    p {
      margin: 0.5rem 0 0;
    }
  `,
})
export class UserDeletionComponent {
  private readonly backend = inject(Backend);
  private readonly clock = inject(ServerClock);
  private readonly features = inject(FeatureService);
  private readonly forms = inject(OrderFormService);
  private readonly requests = inject(ServiceRequestService);

  readonly user = input.required<UserRecord>();
  /** Whether the answer is being carried out. */
  readonly isBusy = input(false);
  readonly confirmed = output<void>();
  readonly closed = output<void>();

  protected readonly fullName = fullName;
  /** What becomes of others' work, in a sentence each, once it is known. */
  protected readonly effects = toSignal(toObservable(this.user).pipe(switchMap((user) => this.readEffects(user))));

  private readEffects(user: UserRecord): Observable<string[]> {
    if (user.role === UserRole.HealthSpecialist) return this.readAppointments(user);
    if (user.role === UserRole.Requester) return this.readOrders(user);
    return forkJoin([this.readPaths(user), this.readPreorderForms(user)]).pipe(map((texts) => texts.flat()));
  }

  /** Names the order forms whose escalation path loses this administrator: first those that are left without a path. */
  private readPaths({ id }: UserRecord): Observable<string[]> {
    const isOther = ({ emaildId }: EscalationLevel) => emaildId.toLowerCase() !== id.toLowerCase();
    return this.forms.getLinkedOrderForms({}).pipe(
      map((forms) => {
        const paths = forms.map(({ name, orderFormConfig }) => {
          const levels = orderFormConfig?.escalationConfig?.escalationLevels ?? [];
          const left = levels.filter(isOther).length;
          return { name, left, isShorter: left < levels.length };
        });
        const namesOf = (isLeft: boolean) =>
          paths.filter(({ left, isShorter }) => isShorter && left > 0 === isLeft).map(({ name }) => name);
        return [
          ...naming('Order forms that would escalate to nobody any more', namesOf(false)),
          ...naming('Order forms whose escalation path would get shorter', namesOf(true)),
        ];
      }),
      orSay('Which order forms escalate to this user could not be found out.'),
    );
  }

  /** Names the pre-order forms that tell nobody but this administrator what customers book. */
  private readPreorderForms({ id }: UserRecord): Observable<string[]> {
    return from(this.features.isFeatureEnabled(VendorFeature.Ovel)).pipe(
      switchMap((hasPreorders) =>
        hasPreorders ? this.backend.read<Answer<OvelPreorderForm[]>>('ovel/api/OvelPreOrderForms') : of({ data: [] }),
      ),
      map(({ data }) => {
        const last = data.filter(
          ({ isNotificationOn, associatedAdmins }) =>
            isNotificationOn &&
            associatedAdmins?.length &&
            associatedAdmins.every((each) => each.id.toLowerCase() === id.toLowerCase()),
        );
        const names = last.map(({ programName }) => programName ?? '');
        return naming('Preorder forms whose bookings nobody would be notified of any more', names);
      }),
      orSay('Which preorder forms notify this user could not be found out.'),
    );
  }

  /** Names the accepted appointments of a specialist by what the backend does with them. */
  private readAppointments({ id }: UserRecord): Observable<string[]> {
    const statusList = TAKEN_STATUSES.map(statusQueryText);
    const filter = { ...new ServiceRequestFilter(), maxItemCount: 100, HealthSpecialists: [id], statusList };
    return this.requests.getAllServiceRequestsWithCount(filter, { isCountRequired: false }).pipe(
      map(({ data: { serviceRequestList } }) => {
        const now = this.clock.now().epochMilliseconds;
        const numbersOf = (isAhead: boolean) =>
          serviceRequestList
            .filter((request) => isStillAhead(request, now) === isAhead)
            .map(({ customUniqueRequestId }) => customUniqueRequestId);
        return [
          ...naming('Appointments that would become open requests again', numbersOf(true)),
          ...naming('Appointments that have begun and are yours to complete', numbersOf(false)),
        ];
      }),
      unknownWork,
    );
  }

  private readOrders({ id }: UserRecord): Observable<string[]> {
    const filter = Object.assign(new ServiceRequestFilter(), { maxItemCount: 1 });
    const flags = { isCountRequired: true, fetchByOrderFormId: false };
    return this.requests.getServiceRequestByRequesterId(id, filter, flags).pipe(
      map(({ data: { statusWiseCountCount: counts } }) => {
        const open = placed.reduce((sum, status) => sum + (counts?.[status] ?? 0), 0);
        if (!open) return [];
        return open === 1
          ? ['1 order is still open. It stays as it is.']
          : [`${open} orders are still open. They stay as they are; accepted ones stand.`];
      }),
      unknownWork,
    );
  }
}
