import type { Routes } from '@angular/router';
import { UserStatus } from '../../core/records/users';
import { organizationProfileGuard } from '../guards/organization-profile-guard';
import { RoleAccessGuard } from '../guards/role-access-guard';
import { later } from '../later-page';

// prettier-ignore
export const EnrolmentModule: Routes = [
  { path: '', pathMatch: 'full', loadComponent: () => import('../frame/enrolment-page').then((m) => m.EnrolmentPage), canActivate: [RoleAccessGuard], data: { onboardingStatus: UserStatus.Invited } },
  { path: 'vendororganization', ...later, canActivate: [organizationProfileGuard] },
];
