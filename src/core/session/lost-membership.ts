import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { UserService } from '../clients/user-service';
import { VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { StoredState } from '../state/stored/stored-state';
import { AuthService } from './auth-service';
import { stateOf } from './next-step';
import { lostAccess, workingOrganization } from './organization-label';

/**
 * Leads a user out who was deleted or deactivated while signed in: no page of the organization can load any more, however
 * often it is refreshed.
 */
@Injectable({ providedIn: 'root' })
export class LostMembership {
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  private readonly router = inject(Router);
  private readonly users = inject(UserService);
  private readonly auth = inject(AuthService);
  private isChecking = false;

  /** A refused call can have other reasons as well. */
  async check(): Promise<void> {
    const organizationId = this.stored.tab.get('vendorId');
    if (this.isChecking || !organizationId || !this.router.url.startsWith('/user/')) return;
    const name = workingOrganization(this.stored.tab);
    this.isChecking = true;
    try {
      if (!(await this.isLost(organizationId)) || this.stored.tab.get('vendorId') !== organizationId) return;
      // What was typed can be saved no more.
      this.stored.tab.set('leaveUnsavedChanges', 'true');
      // The login page opens another organization of the user, or says that there is none.
      this.auth.setRedirectStateUrl('/');
      await this.router.navigateByUrl('/login', { replaceUrl: true });
      // The page has told of refused calls as if the user could do something about them.
      this.notices.outcomes().forEach((notice) => this.notices.end(notice));
      this.notices.showErrorNotification(lostAccess(name));
    } catch (error) {
      console.error(error);
    } finally {
      this.isChecking = false;
    }
  }

  private async isLost(working: string): Promise<boolean> {
    const id = this.stored.user()?.id ?? '';
    const { data } = await this.users.getAllVendors(id);
    if (!data?.vendors.some(({ organizationId }) => organizationId.toLowerCase() === working)) return true;
    const { data: user } = await firstValueFrom(this.users.getUserDetails(id));
    return stateOf(user, undefined) === 'closed';
  }
}
