import { Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, type Observable, of, switchMap } from 'rxjs';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { OrderFormService } from '../../core/clients/order-form-service';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { EscalationLevel } from '../../core/records/order-forms';
import type { StatusCountKey } from '../../core/records/service-request-status';
import { type UserRecord, UserRole } from '../../core/records/users';
import { naming } from '../../core/ui/deletion-effects';
import { kitElements } from '../../kit/angular';

const accepted: readonly StatusCountKey[] = ['Assigned', 'OnTheWay', 'Arrived', 'Started'];
const placed: readonly StatusCountKey[] = ['Requested', 'Rejected', ...accepted];

/** Asks whether a user is to be deleted, and says what becomes of the work that is still open. */
@Component({
  selector: 'app-user-deletion',
  imports: [kitElements],
  template: `
    <vx-modal label="Delete" modalWidth="min(24rem, 94vw)" modalHeight="fit-content" sticky visible>
      <div>Are you sure you want to delete {{ user().firstName }} {{ user().lastName }}?</div>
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
  private readonly forms = inject(OrderFormService);
  private readonly requests = inject(ServiceRequestService);

  readonly user = input.required<UserRecord>();
  /** Whether the answer is being carried out. */
  readonly isBusy = input(false);
  readonly confirmed = output<void>();
  readonly closed = output<void>();

  /** What becomes of others' work, in a sentence each, once it is known. */
  protected readonly effects = toSignal(
    toObservable(this.user).pipe(
      switchMap((user) => (user.role === UserRole.Administrator ? this.readPaths(user) : this.readOpenWork(user))),
    ),
  );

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
      catchError((error: unknown) => {
        console.error(error);
        return of(['Which order forms escalate to this user could not be found out.']);
      }),
    );
  }

  private readOpenWork({ id, role }: UserRecord): Observable<string[]> {
    const filter = Object.assign(new ServiceRequestFilter(), { maxItemCount: 1 });
    const isSpecialist = role === UserRole.HealthSpecialist;
    const answer = isSpecialist
      ? this.requests.getAllServiceRequestsWithCount({ ...filter, HealthSpecialists: [id] }, true)
      : this.requests.getServiceRequestByRequesterId(id, filter, true, false);
    return answer.pipe(
      map(({ data: { statusWiseCountCount: counts } }) => {
        const open = (isSpecialist ? accepted : placed).reduce((sum, status) => sum + (counts?.[status] ?? 0), 0);
        if (!open) return [];
        const [noun, fate] = isSpecialist
          ? ['appointment', open === 1 ? 'It becomes an open request again.' : 'They become open requests again.']
          : ['order', open === 1 ? 'It stays as it is.' : 'They stay as they are; accepted ones stand.'];
        return [`${open} ${noun}${open === 1 ? ' is' : 's are'} still open. ${fate}`];
      }),
      catchError((error: unknown) => {
        console.error(error);
        return of(['Whether work is still open could not be found out.']);
      }),
    );
  }
}
