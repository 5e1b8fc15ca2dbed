import { inject, Injectable, LOCALE_ID, signal } from '@angular/core';
import { UserRole } from '../../core/records/users';
import { type LoggedInUser, StoredState } from '../../core/state/stored-state';
import { LoggingTimeMethods } from '../../core/time/logging-time-methods';

/** What a frame tells about its user. Each frame has its own, so that nothing of it outlives the sign-in. */
@Injectable()
export class SignedInUser {
  private readonly stored = inject(StoredState);
  private readonly locale = inject(LOCALE_ID);

  /** Unset until the user has been read; the frame shows nothing before. */
  readonly userRole = signal<UserRole | undefined>(undefined);
  readonly userName = signal('');
  readonly userEmail = signal('');
  /** Empty for a user who is here for the first time. */
  readonly lastLogin = signal('');
  readonly timezone = signal('');

  get isRequester(): boolean {
    return this.userRole() === UserRole.Requester;
  }

  get isAdministrator(): boolean {
    return this.userRole() === UserRole.Administrator || this.userRole() === UserRole.SupportAdmin;
  }

  get isHealthSpecialist(): boolean {
    return this.userRole() === UserRole.HealthSpecialist;
  }

  /** The role's segment in addresses. */
  get area(): string {
    return this.userRole()?.toLowerCase() ?? '';
  }

  async read(): Promise<LoggedInUser | null> {
    const user = await this.stored.get('loggedInUserObj');
    if (!user) return null;
    const { lastLogin, timezone } = LoggingTimeMethods.setLastLoggingDateAndTimeZone(user, null, null, this.locale);
    this.userRole.set(user.role);
    this.setName(user);
    this.userEmail.set(user.id);
    this.lastLogin.set(lastLogin);
    this.timezone.set(timezone);
    return user;
  }

  async refreshUserName(): Promise<void> {
    const user = await this.stored.get('loggedInUserObj');
    if (user) this.setName(user);
  }

  private setName({ firstName, lastName }: LoggedInUser): void {
    if (firstName) this.userName.set(`${firstName} ${lastName}`);
  }
}
