import { map, type Observable } from 'rxjs';
import type { OrderFormService } from '../../core/clients/order-form-service';
import { type UserRecord, UserStatus } from '../../core/records/users';

export interface ReachableUsers {
  readonly users: readonly UserRecord[];
  /** Whether all of them could be read. */
  readonly isWhole: boolean;
}

function isReachable(
  { invitedStatus, firstName, lastName, contactNumber }: UserRecord,
  isSpecialist: boolean,
): boolean {
  if (isSpecialist) return invitedStatus === UserStatus.Active;
  // People may have typed a blank into their number.
  return Boolean(firstName && lastName) && /^\d[\d ]*$/.test(contactNumber ?? '');
}

/** Whom an escalation path may name: active health specialists, and administrators who can be called. */
export function readReachableUsers(service: OrderFormService): Observable<ReachableUsers> {
  return service.getAllAdminAndHealthSpecialist().pipe(
    map((answers) => {
      const errors = answers.flatMap(({ error }) => (error ? [error] : []));
      errors.forEach((error) => console.error(error));
      const users = answers.flatMap(({ data }, i) => (data ?? []).filter((user) => isReachable(user, i === 0)));
      return { users, isWhole: !errors.length };
    }),
  );
}
