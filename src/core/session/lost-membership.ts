import { inject, Injectable } from '@angular/core';
import { type ActivatedRouteSnapshot, Router } from '@angular/router';
import { UserService } from '../clients/user-service';
import { UserStatus } from '../records/users';
import { type NoticeItem, VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { type LoggedInUser, StoredState } from '../state/stored/stored-state';
import { AuthService } from './auth-service';
import { LoginNavigationService } from './login-navigation-service';
import { type RouteData, stateOf } from './next-step';
import { OrganizationChoice } from './organization-choice';
import { lostAccess, workingOrganization } from './organization-label';

/** Why the user can go on only by way of the login page. */
interface Reason {
  /** Missing where the next page explains itself. */
  notice?: NoticeItem;
}

/**
 * Leads users on who were deleted, deactivated or invited again while they were signed in: the open page can load nothing
 * any more, however often it is refreshed.
 */
@Injectable({ providedIn: 'root' })
export class LostMembership {
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  private readonly router = inject(Router);
  private readonly users = inject(UserService);
  private readonly auth = inject(AuthService);
  private readonly navigation = inject(LoginNavigationService);
  private readonly organizations = inject(OrganizationChoice);
  private isChecking = false;
  private told: NoticeItem | undefined;

  /** A refused call can have other reasons as well. */
  async check(): Promise<void> {
    const user = this.stored.user();
    const { url } = this.router;
    if (this.isChecking || !user || !/^\/(user|enroll)\b/.test(url)) return;
    // During a change of organization the page of the former one is still open.
    const isStillThere = (): boolean =>
      this.router.url === url &&
      !this.router.currentNavigation() &&
      this.stored.user() === user &&
      this.stored.tab.get('vendorId') === user.vendorName.toLowerCase();
    if (!isStillThere()) return;
    this.isChecking = true;
    try {
      const reason = await this.findReason(user);
      if (reason && isStillThere()) await this.leadOn(user, reason);
    } catch (error) {
      console.error(error);
    } finally {
      this.isChecking = false;
    }
  }

  private async findReason({ id, role, vendorName }: LoggedInUser): Promise<Reason | undefined> {
    const name = workingOrganization(this.stored.tab);
    const ended: Reason = { notice: { label: 'Error', messages: [lostAccess(name)], type: 'error' } };
    const { data } = await this.users.getAllVendors(id);
    const isMember = ({ organizationId }: { organizationId: string }): boolean =>
      organizationId.toLowerCase() === vendorName.toLowerCase();
    if (!data?.vendors.some(isMember)) return ended;

    const { user, organizations } = await this.organizations.read();
    const state = stateOf(user, organizations[0]);
    if (state === 'closed') return ended;
    const step = await this.navigation.nextStep({
      user: { ...user, onboardingStatus: state === 'active' ? UserStatus.Active : user.invitedStatus },
      organization: organizations[0],
      route: dataOf(this.router.routerState.snapshot.root),
    });
    const isSameRole = user.role === role;
    if (isSameRole && step.do === 'enter') return undefined;
    // An additional sign-in is asked for now, or the enrolment was finished elsewhere.
    if (isSameRole && state === 'active') return {};
    const text =
      state === 'active'
        ? `You have another role in ${name} now.`
        : `${name} has invited you again. Please complete your enrolment.`;
    return { notice: { label: 'Your membership has changed', messages: [text], duration: '30000' } };
  }

  /** The login page opens what there is for the user now, perhaps in another organization, or says that there is nothing. */
  private async leadOn({ vendorName }: LoggedInUser, { notice }: Reason): Promise<void> {
    // What was typed can be saved no more, unless only a step of the sign-in is missing.
    if (notice) this.stored.tab.set('leaveUnsavedChanges', 'true');
    this.stored.chooseVendor(vendorName);
    this.auth.setRedirectStateUrl('/');
    const hasLeft = await this.router.navigateByUrl('/login', { replaceUrl: true });
    if (!hasLeft || !notice) return;
    // The page has told of refused calls as if the user could do something about them.
    this.notices.outcomes().forEach((each) => this.notices.end(each));
    if (this.told) this.notices.end(this.told);
    this.told = notice;
    this.notices.showCustomNotification(notice);
  }
}

/** What the open page and those around it say about who may enter. */
function dataOf(route: ActivatedRouteSnapshot): RouteData {
  return { ...route.data, ...(route.firstChild && dataOf(route.firstChild)) };
}
