import { Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, type Observable, of, switchMap } from 'rxjs';
import { ServiceRequestFilter } from '../../core/clients/service-request-filter';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import type { StatusCountKey } from '../../core/records/service-request-status';
import { type UserRecord, UserRole } from '../../core/records/users';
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
      <div role="status">{{ openWork() }}</div>
      <vx-button closes slot="footer" label="Cancel" color="secondary" (click)="closed.emit()" />
      <vx-button slot="footer" label="Yes" (click)="confirmed.emit()" />
    </vx-modal>
  `,
  styles: `
    .address {
      overflow-wrap: anywhere;
      color: var(--text-secondary);
    }
    [role='status'] {
      min-height: 2.5rem;
      margin-top: 0.5rem;
    }
  `,
})
export class UserDeletionComponent {
  private readonly requests = inject(ServiceRequestService);

  readonly user = input.required<UserRecord>();
  readonly confirmed = output<void>();
  readonly closed = output<void>();

  /** A text about open work, once it is known; empty if there is none. */
  protected readonly openWork = toSignal(toObservable(this.user).pipe(switchMap((user) => this.readOpenWork(user))));

  private readOpenWork({ id, role }: UserRecord): Observable<string> {
    const filter = Object.assign(new ServiceRequestFilter(), { maxItemCount: 1 });
    const isSpecialist = role === UserRole.HealthSpecialist;
    if (!isSpecialist && role !== UserRole.Requester) return of('');
    const answer = isSpecialist
      ? this.requests.getAllServiceRequestsWithCount({ ...filter, HealthSpecialists: [id] }, true)
      : this.requests.getServiceRequestByRequesterId(id, filter, true, false);
    return answer.pipe(
      map(({ data: { statusWiseCountCount: counts } }) => {
        const open = (isSpecialist ? accepted : placed).reduce((sum, status) => sum + (counts?.[status] ?? 0), 0);
        if (!open) return '';
        const [noun, fate] = isSpecialist
          ? ['appointment', open === 1 ? 'It becomes an open request again.' : 'They become open requests again.']
          : ['order', open === 1 ? 'It stays as it is.' : 'They stay as they are; accepted ones stand.'];
        return `${open} ${noun}${open === 1 ? ' is' : 's are'} still open. ${fate}`;
      }),
      catchError((error: unknown) => {
        console.error(error);
        return of('Whether work is still open could not be found out.');
      }),
    );
  }
}
