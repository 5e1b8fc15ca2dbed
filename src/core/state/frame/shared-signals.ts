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
 * Streams through which screens talk without knowing one another. A `BehaviorSubject` hands its value to each new
 * listener, a `Subject` only what comes later. Every value is delivered, the same one twice included: lists reload on it.
 */
@Injectable({ providedIn: 'root' })
export class SharedSignals {
  // Layout and frame
  readonly loading$ = new BehaviorSubject(false);

  // Commands of the header, for the page that owns the form
  /** Whether the settings panel is to be open. */
  readonly profileHeaderSettingActionFlag$ = new BehaviorSubject(false);
  readonly backButtonClickedSubject = new Subject<void>();

  // What other screens have to read or sort again
  readonly sortList$ = new BehaviorSubject(false);
  readonly fetchFilteredListSubject = new Subject<RoleListFilter>();
  readonly serviceRequestNotificationCloseFlag$ = new BehaviorSubject(false);
  readonly unreadNotificationCount$ = new BehaviorSubject(false);
  readonly globalNotification$ = new Subject<GlobalNotice>();

  // The same streams for those who only listen
  readonly backButtonClicked$ = this.backButtonClickedSubject.asObservable();
  readonly fetchFilteredList$ = this.fetchFilteredListSubject.asObservable();

  emitProfileSettingActionFlagValue(isOpen: boolean): void {
    this.profileHeaderSettingActionFlag$.next(isOpen);
  }

  triggerBackButtonClick(): void {
    this.backButtonClickedSubject.next();
  }
}
