import type { Route, Routes } from '@angular/router';
import { HealthSpecialistRoute, PageTitle } from '../../core/records/routes';
import { HealthSpecialistRequestResolver } from '../../health-specialist/health-specialist-request-resolver';
import { MobileOnlyGuard } from '../guards/mobile-only-guard';
import { SmallScreenGuard } from '../guards/small-screen-guard';
import type { FrameData } from '../health-specialist-frame/route-frame';
import { later } from '../later-page';
import { documentLoader, helpDocument } from './documents';

const page = (path: string, data: FrameData & { helpFilePath?: string }, route: Route): Route => ({
  path,
  data,
  ...route,
});

const form = { showNavBar: false, accessBarSlotType: 2, isDefaultPageBackground: false } as const;
const list = { showNavBar: false, accessBarSlotType: 1 } as const;

const dashboard: Route = {
  loadComponent: () =>
    import('../../health-specialist/healthspecialist-dashboard').then((m) => m.HealthSpecialistDashboardComponent),
};

const requests: Route = {
  loadComponent: () =>
    import('../../health-specialist/healthspecialist-request').then((m) => m.HealthSpecialistRequestComponent),
};
const requestDetails: Route = {
  resolve: { selectedRequest: HealthSpecialistRequestResolver },
  loadComponent: () =>
    import('../../health-specialist/healthspecialist-request-details').then(
      (m) => m.HealthSpecialistRequestDetailsComponent,
    ),
};
const appointments: Route = {
  loadComponent: () => import('../../health-specialist/appointments').then((m) => m.AppointmentsComponent),
};

// prettier-ignore
export const HealthSpecialistModule: Routes = [
  { path: '', pathMatch: 'full', redirectTo: HealthSpecialistRoute.DASHBOARD },
  page(HealthSpecialistRoute.DASHBOARD, { title: PageTitle.DASHBOARD, activeTab: 'dashboard' }, dashboard),
  page(HealthSpecialistRoute.APPOINTMENTS, { title: PageTitle.APPOINTMENTS, activeTab: 'appointments' }, appointments),
  page(HealthSpecialistRoute.REQUESTS, { title: PageTitle.REQUESTS, activeTab: 'requests' }, requests),
  page(HealthSpecialistRoute.REQUESTS_DETAILS, { showNavBar: false }, requestDetails),
  page(HealthSpecialistRoute.PROFILE, { ...form, title: PageTitle.PROFILE }, later),
  page(HealthSpecialistRoute.SET_LOCATION, { ...form, title: PageTitle.SET_LOCATION }, { loadComponent: () => import('../../maps/set-location').then((m) => m.SetLocationComponent) }),
  page(HealthSpecialistRoute.AVAILABILITY_STATUS, { ...form, title: PageTitle.AVAILABILITY_STATUS }, later),
  page(HealthSpecialistRoute.UPDATE_AVAILABILITY, { ...form, title: PageTitle.UPDATE_AVAILABILITY, isMobileRoute: true, parentRoute: HealthSpecialistRoute.AVAILABILITY_STATUS }, { ...later, canActivate: [MobileOnlyGuard] }),
  page(HealthSpecialistRoute.SETTINGS, { ...list, title: PageTitle.SETTINGS, isTabRoute: true }, { ...later, canActivate: [SmallScreenGuard] }),
  page(HealthSpecialistRoute.NOTIFICATIONS, { ...form, title: PageTitle.NOTIFICATIONS, isTabRoute: true }, { ...later, canActivate: [SmallScreenGuard] }),
  page(HealthSpecialistRoute.NOTIFICATION_SETTINGS, { ...form, title: PageTitle.NOTIFICATION_SETTINGS, isTabRoute: true, parentRoute: HealthSpecialistRoute.SETTINGS }, { ...later, canActivate: [SmallScreenGuard] }),
  page(HealthSpecialistRoute.CONFIGURE_REMINDERS, { ...list, title: PageTitle.CONFIGURE_REMINDERS, isTabRoute: true, parentRoute: HealthSpecialistRoute.SETTINGS }, { ...later, canActivate: [SmallScreenGuard] }),
  page('help-page', { ...list, title: PageTitle.HELP, helpFilePath: 'Health Specialist OH/index.htm' }, helpDocument),
  page('help/:id', { ...list, title: 'Help', helpFilePath: 'CommonDocumentLoader' }, documentLoader),
  { path: HealthSpecialistRoute.WILDCARD, redirectTo: HealthSpecialistRoute.DASHBOARD },
];
