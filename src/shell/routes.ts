import type { Route, Routes } from '@angular/router';
import { UserRole, UserStatus } from '../core/records/users';
import { AuthenticatedGuard } from './guards/authenticated-guard';
import { RoleAccessGuard } from './guards/role-access-guard';
import { TwoFactorPageGuard } from './guards/two-factor-page-guard';
import { UnsavedChangesGuard } from './guards/unsaved-changes-guard';

const callback = {
  loadComponent: () => import('./callback/callback').then((m) => m.LoginCallbackComponent),
} satisfies Route;

/** The customer's link to a pre-order, which opens without a sign-in. */
const appointment = {
  title: 'Appointment',
  loadComponent: () => import('../ovel/ovel-date-selection').then((m) => m.OvelDateSelectionComponent),
} satisfies Route;

const area = (expectedRole: UserRole): Route => ({
  path: expectedRole.toLowerCase(),
  canActivate: [RoleAccessGuard],
  data: { expectedRole, onboardingStatus: UserStatus.Active },
});

// prettier-ignore
const pages: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/login' },
  { path: 'login', title: 'Login', loadComponent: () => import('./login/login').then((m) => m.LoginPageComponent) },
  { path: 'ovelappointment', ...appointment },
  { path: 'ovelappt', ...appointment },
  { path: 'login/callback', ...callback },
  { path: 'callback', ...callback },
  {
    path: 'two-factor-authentication',
    title: 'Additional Authentication',
    canActivate: [TwoFactorPageGuard],
    loadComponent: () => import('./second-factor/two-factor-otp').then((m) => m.TwoFactorOtpComponent),
  },
  {
    path: 'user',
    loadComponent: () => import('./frame/header').then((m) => m.HeaderComponent),
    canActivate: [AuthenticatedGuard],
    children: [
      { path: '', pathMatch: 'full', redirectTo: '/login' },
      {
        ...area(UserRole.HealthSpecialist),
        loadComponent: () => import('./health-specialist-frame/health-specialist-shell').then((m) => m.HealthSpecialistShellComponent),
        loadChildren: () => import('./routes/health-specialist').then((m) => m.healthSpecialistRoutes),
      },
      { ...area(UserRole.Requester), loadChildren: () => import('./routes/requester').then((m) => m.requesterRoutes) },
      { ...area(UserRole.Administrator), loadChildren: () => import('./routes/administration').then((m) => m.administratorRoutes) },
      { ...area(UserRole.SupportAdmin), loadChildren: () => import('./routes/administration').then((m) => m.supportAdministratorRoutes) },
    ],
  },
  {
    path: 'enroll',
    canActivate: [AuthenticatedGuard],
    data: { component: 'EnrolluserComponent' },
    loadChildren: () => import('./routes/enrolment').then((m) => m.enrolmentRoutes),
  },
  { path: '**', redirectTo: '/login' },
];

/** One guard stands before every step away from what is open, be it another page or another record on the same one. */
export const rootRoutes: Routes = [
  { path: '', canDeactivate: [UnsavedChangesGuard], runGuardsAndResolvers: 'always', children: pages },
];
