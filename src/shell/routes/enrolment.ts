import type { Routes } from '@angular/router';
import { UserRole, UserStatus } from '../../core/records/users';
import { RoleAccessGuard } from '../guards/role-access-guard';

// prettier-ignore
export const enrolmentRoutes: Routes = [
  { path: '', pathMatch: 'full', title: 'Enrollment', loadComponent: () => import('../frame/enrolment-page').then((m) => m.EnrolmentPage), canActivate: [RoleAccessGuard], data: { onboardingStatus: UserStatus.Invited } },
  { path: 'vendororganization', title: 'Organization', loadComponent: () => import('../frame/organization-enrolment-page').then((m) => m.OrganizationEnrolmentPage), canActivate: [RoleAccessGuard], data: { openTo: [UserRole.Administrator, UserRole.SupportAdmin] } },
];
