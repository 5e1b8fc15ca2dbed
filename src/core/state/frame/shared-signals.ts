import { Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import type { UserListFilter, UserRoleLabel } from '../../records/users';

/** A notice for the bar at the top of every page. */
export interface GlobalNotice {
  isVisible: boolean;
  label: string;
  msg: string;
  /** "error" in any letter case, or anything else for a success. */
  type: string;
}

/** A filter for the user list of one role. */
type RoleListFilter = UserListFilter & { type: UserRoleLabel };

/**
 * Events and values that pages and frame share without importing one another. A `BehaviorSubject` gives new listeners
 * its last value, a `Subject` only later ones. Equal values in a row are all delivered, because lists reload on each of
 * them.
 */
@Injectable({ providedIn: 'root' })
export class SharedSignals {
  // Layout and frame
  readonly loading$ = new BehaviorSubject(false);

  // The header's commands
  /** Whether the settings panel is to be open. */
  readonly profileHeaderSettingActionFlag$ = new BehaviorSubject(false);
  readonly backButtonClickedSubject = new Subject<void>();

  // Requests to read or sort something again
  readonly sortList$ = new BehaviorSubject(false);
  readonly fetchFilteredListSubject = new Subject<RoleListFilter>();
  readonly serviceRequestNotificationCloseFlag$ = new BehaviorSubject(false);
  readonly unreadNotificationCount$ = new BehaviorSubject(false);
  readonly globalNotification$ = new Subject<GlobalNotice>();

  // Read-only versions of the subjects above
  readonly backButtonClicked$ = this.backButtonClickedSubject.asObservable();
  readonly fetchFilteredList$ = this.fetchFilteredListSubject.asObservable();

  emitProfileSettingActionFlagValue(isOpen: boolean): void {
    this.profileHeaderSettingActionFlag$.next(isOpen);
  }

  triggerBackButtonClick(): void {
    this.backButtonClickedSubject.next();
  }
}
