import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { UserService } from '../../clients/user-service';
import { homeOf, listOf } from '../../records/homes';
import { UserRole, UserStatus, type VendorOrganizationRecord } from '../../records/users';
import { type LoggedInUser, StoredState } from '../stored/stored-state';
import { FeatureService } from '../stored/feature-service';

/** Where administrators go after sign-in and after a change of organization. */
@Injectable({ providedIn: 'root' })
export class HeaderNavigationLogicService {
  private readonly router = inject(Router);
  private readonly users = inject(UserService);
  private readonly features = inject(FeatureService);
  private readonly stored = inject(StoredState);

  /**
   * Done when the organization's page is open. Fails when the routing fails: the page that is shown then still belongs to
   * the former organization.
   */
  async changeVendorBasedOnRole(user: LoggedInUser): Promise<void> {
    if (user.role === UserRole.SupportAdmin) {
      await this.supportAdministratorNavigation(true, user);
    } else if (user.role === UserRole.Administrator) {
      const vendorId = this.stored.tab.get('vendorId');
      const organization = await this.readOrganization(vendorId);
      if (organization) await this.routeByStatus(user, organization, vendorId);
    }
  }

  /** Leads to the user's home, unless something has to be finished before or the user has opened another page meanwhile. */
  async openHome(user: LoggedInUser): Promise<void> {
    if (user.role === UserRole.SupportAdmin) await this.supportAdministratorNavigation(false, user);
    else if (user.role === UserRole.Administrator) await this.administratorNavigation(user);
  }

  async supportAdministratorNavigation(isAfterSwitch: boolean, user: LoggedInUser): Promise<void> {
    const page = this.router.url;
    const vendorId = this.stored.tab.get('vendorId');
    // Nobody invites them to a single organization.
    await this.stored.set('loggedInUserObj', { ...user, onboardingStatus: UserStatus.Active });
    const organization = await this.readOrganization(vendorId);
    if (!organization) return;
    if (organization.profileStatus === UserStatus.Pending) return this.completeOrganization(user);

    if (isAfterSwitch || !this.hasLeft(page)) {
      const address = isAfterSwitch ? this.list(user) : homeOf(user.role)!;
      await this.router.navigateByUrl(address, { replaceUrl: !isAfterSwitch });
    }
  }

  async administratorNavigation(user: LoggedInUser): Promise<void> {
    const page = this.router.url;
    const vendorId = this.stored.tab.get('vendorId');
    const organization = await this.readOrganization(vendorId);
    if (organization) await this.routeByStatus(user, organization, vendorId, page);
  }

  private async routeByStatus(
    user: LoggedInUser,
    organization: VendorOrganizationRecord,
    vendorId: string | null,
    onlyFrom?: string,
  ): Promise<void> {
    const { data } = await firstValueFrom(this.users.getCurrentOnboardingStatus(user.id, UserRole.Administrator));
    if (!this.isWorking(vendorId)) return;
    if (!data) throw new Error('No onboarding status');
    const { invitedStatus, isDataPrivacyTermsAccepted } = data;
    await this.stored.set('loggedInUserObj', { ...user, onboardingStatus: invitedStatus });

    if (organization.profileStatus === UserStatus.Pending) return this.completeOrganization(user);
    if (invitedStatus === UserStatus.Invited || !isDataPrivacyTermsAccepted) {
      await this.router.navigateByUrl('/enroll');
    } else if (invitedStatus === UserStatus.Active) {
      const isAfterSwitch = onlyFrom === undefined;
      if (isAfterSwitch || !this.hasLeft(onlyFrom)) {
        // After a sign-in the open page is the home of other organizations, and nothing to come back to.
        await this.router.navigateByUrl(this.list(user), { replaceUrl: !isAfterSwitch });
      }
    } else {
      await this.router.navigateByUrl('/login');
    }
  }

  /** Nothing when there is no organization, or when another one has been chosen meanwhile. */
  private async readOrganization(vendorId: string | null): Promise<VendorOrganizationRecord | undefined> {
    const answer = await firstValueFrom(this.users.getAllVendorOrganization());
    const [organization] = answer?.data ?? [];
    if (!organization || !this.isWorking(vendorId)) return undefined;
    this.features.featureFlags = organization.features;
    return organization;
  }

  /** The organization's profile comes before everything else. */
  private async completeOrganization(user: LoggedInUser): Promise<void> {
    this.stored.tab.set('userRole', user.role);
    await this.router.navigateByUrl('/enroll/vendororganization');
  }

  private list({ role }: LoggedInUser): string {
    return listOf(role, this.features.featureFlags);
  }

  /** Whoever has opened another page while the routing was being read stays there. */
  private hasLeft(page: string): boolean {
    return this.router.url !== page || this.router.currentNavigation() !== null;
  }

  private isWorking(vendorId: string | null): boolean {
    return this.stored.tab.get('vendorId') === vendorId;
  }
}
