import { inject, Injectable } from '@angular/core';
import { forkJoin, map, type Observable } from 'rxjs';
import { OrderFormService } from '../../core/clients/order-form-service';
import { UserService } from '../../core/clients/user-service';
import { UserRole } from '../../core/records/users';
import { keepOffered } from '../../core/state/editing/offered-choices';
import { readBeside } from '../../core/state/editing/read-beside';
import { blankLevel, type DesignedForm, fullName } from './designed-form';
import { readReachableUsers } from './reachable-users';

interface KnownPeople {
  readonly requesters: ReadonlySet<string>;
  /** Missing if not all of them could be read. */
  readonly reachable?: ReadonlySet<string>;
}

const idsOf = (users: readonly { id: string }[]): ReadonlySet<string> => new Set(users.map(({ id }) => keyOf(id)));
const keyOf = (id: string): string => id.toLowerCase();

/**
 * The people whom a form may name as it is saved. The services drop requesters who have left without a word, and an
 * escalation that names somebody who has left reaches nobody.
 */
@Injectable({ providedIn: 'root' })
export class CurrentPeople {
  private readonly users = inject(UserService);
  private readonly forms = inject(OrderFormService);
  private known: KnownPeople | undefined;

  /** Reads them together with the form. */
  beside<T>(form: Observable<T>): Observable<T> {
    const people = forkJoin([this.users.getAllUsers(UserRole.Requester), readReachableUsers(this.forms)]).pipe(
      map(([{ data }, { users, isWhole }]) => ({
        requesters: idsOf(data ?? []),
        reachable: isWhole ? idsOf(users) : undefined,
      })),
    );
    return readBeside(form, people, (known) => (this.known = known));
  }

  /** Takes from a form who has left, and returns texts that name them. A level stays, for somebody else. */
  settle(form: DesignedForm): string[] {
    const { requesters, reachable } = this.known ?? {};
    if (!requesters) return [];
    const users = keepOffered(form.associatedUser, ({ id }) => requesters.has(keyOf(id)), fullName);
    if (users.told.length) form.associatedUser = users.kept;
    if (!reachable || !form.isAutomatic) return users.told;
    const { levels } = form.escalation;
    const told = keepOffered(levels, ({ emaildId }) => !emaildId || reachable.has(keyOf(emaildId)), fullName);
    if (told.told.length) {
      form.escalation.levels = levels.map((level) =>
        told.kept.includes(level) ? level : { ...blankLevel(), waitingTime: level.waitingTime },
      );
    }
    return [...users.told, ...told.told];
  }
}
