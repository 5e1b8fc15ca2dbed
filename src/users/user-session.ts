import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY } from 'rxjs';
import { noAddress, type UserRecord } from '../core/records/users';
import { EditSession, type RecordEditor } from '../core/state/edit-session';
import { type CountryList, UtilsService } from '../core/state/utils-service';
import { type UserForm, userTextFaults } from './user-texts';

const none: CountryList = [[], []];

function toForm(user: UserRecord): UserForm {
  return { ...user, address: { ...noAddress, ...user.address } };
}

/** What a page adds: how it reads and saves, and what else can be wrong with a user. */
export type UserPage = Pick<RecordEditor<UserRecord, UserForm>, 'save'> &
  Partial<Pick<RecordEditor<UserRecord, UserForm>, 'refresh' | 'faults'>>;

/** One user while the own profile, the enrolment or an administrator edits it. Each page provides a subclass as this. */
export abstract class UserSession extends EditSession<UserRecord, UserForm> {
  /** Telephone codes and countries; empty until they have arrived. */
  readonly countries = toSignal(
    inject(UtilsService)
      .getCountryList()
      .pipe(
        catchError((error: unknown) => {
          console.error(error);
          return EMPTY;
        }),
      ),
    { initialValue: none },
  );

  constructor(page: UserPage) {
    super({
      id: ({ id }) => id,
      toForm,
      // Nobody gets an empty address for having looked at it.
      toWire: (form, loaded) => {
        const isSame = JSON.stringify(form.address) === JSON.stringify(toForm(loaded).address);
        return { ...form, address: isSame ? loaded.address : form.address };
      },
      ...page,
      faults: (form, ...more) => new Map([...userTextFaults(form), ...(page.faults?.(form, ...more) ?? [])]),
    });
  }
}
