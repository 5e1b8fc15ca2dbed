import { Injectable } from '@angular/core';
import { BehaviorSubject, type Observable, Subject } from 'rxjs';
import type { UserListFilter, UserRoleLabel } from '../../records/users';
import type { AccessBar } from './access-bar';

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
  readonly accessBar$ = new BehaviorSubject<AccessBar | null>(null);
  readonly showAccessBarFlag$ = new BehaviorSubject(true);
  readonly profileHeaderRightIconDisableFlag$ = new BehaviorSubject(true);
  readonly loading$ = new BehaviorSubject(false);

  // Commands of the header, for the page that owns the form
  readonly showCancelFlag$ = new BehaviorSubject(false);
  readonly showEditFlag$ = new BehaviorSubject(false);
  readonly showSaveFlag$ = new BehaviorSubject(false);
  readonly disableEditFlag$ = new BehaviorSubject(false);
  readonly enrollButtonClickedFlag$ = new BehaviorSubject(false);
  /** True for Save, false for Cancel. */
  readonly headerProfileSaveCancelFlagEmitter = new Subject<boolean>();
  readonly profileEditButtonClickedFlagEmitter = new Subject<void>();
  /** Whether the settings panel is to be open. */
  readonly profileHeaderSettingActionFlag$ = new BehaviorSubject(false);
  readonly proceduresListBackClicked$ = new Subject<boolean>();
  readonly proceduresListAddClicked$ = new Subject<boolean>();
  readonly backButtonClickedSubject = new Subject<void>();
  /** Asks the open notification settings to go back to what users begin with. */
  readonly resetNotificationSettings$ = new Subject<void>();

  // What other screens have to read or sort again
  readonly editSuccessFlag$ = new BehaviorSubject(false);
  readonly editUserDetail$ = new BehaviorSubject(false);
  readonly sortList$ = new BehaviorSubject(false);
  readonly fetchFilteredListSubject = new Subject<RoleListFilter>();
  readonly serviceRequestNotificationCloseFlag$ = new BehaviorSubject(false);
  readonly unreadNotificationCount$ = new BehaviorSubject(false);
  readonly clearAllPushNotification$ = new BehaviorSubject(false);
  readonly globalNotification$ = new Subject<GlobalNotice>();

  // The same streams for those who only listen
  readonly backButtonClicked$ = this.backButtonClickedSubject.asObservable();
  readonly fetchFilteredList$ = this.fetchFilteredListSubject.asObservable();
  readonly getEnrollButtonClickedFlag = view(this.enrollButtonClickedFlag$);
  readonly getProceduresListBackClicked = view(this.proceduresListBackClicked$);
  readonly getProceduresListAddClicked = view(this.proceduresListAddClicked$);
  readonly getHeaderProfileSaveCancelFlag = view(this.headerProfileSaveCancelFlagEmitter);
  readonly getProfileEditButtonClickedFlag = view(this.profileEditButtonClickedFlagEmitter);

  headerProfileSaveCancelFlag(isSave: boolean): void {
    this.headerProfileSaveCancelFlagEmitter.next(isSave);
  }

  profileEditButtonClickedFlag(): void {
    this.profileEditButtonClickedFlagEmitter.next();
  }

  emitProfileSettingActionFlagValue(isOpen: boolean): void {
    this.profileHeaderSettingActionFlag$.next(isOpen);
  }

  triggerBackButtonClick(): void {
    this.backButtonClickedSubject.next();
  }
}

function view<T>(stream: Subject<T>): () => Observable<T> {
  const values = stream.asObservable();
  return () => values;
}
