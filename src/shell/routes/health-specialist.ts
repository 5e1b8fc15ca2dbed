import type { Route, Routes } from '@angular/router';
import { AvailabilityStatusComponent } from '../../availability/hours/availability-status';
import { HealthSpecialistRoute, PageTitle } from '../../core/records/routes';
import { AppointmentsComponent } from '../../health-specialist/appointments/appointments';
import { HealthSpecialistRequestResolver } from '../../health-specialist/requests/health-specialist-request-resolver';
import { HealthSpecialistDashboardComponent } from '../../health-specialist/healthspecialist-dashboard';
import { OffersComponent } from '../../health-specialist/requests/offers';
import { RequestDetailsComponent } from '../../health-specialist/requests/request-details';
import { SetLocationComponent } from '../../maps/set-location';
import { ConfigureRemindersComponent } from '../../notifications/configure-reminders';
import { NotificationsSettingsComponent } from '../../notifications/notifications-settings';
import { PushNotificationListComponent } from '../../notifications/push-notification-list';
import { SettingsComponent } from '../../notifications/settings';
import { ProfileComponent } from '../../users/own/profile';
import { SmallScreenGuard } from '../guards/small-screen-guard';
import type { FrameData } from '../health-specialist-frame/route-frame';
import { documentLoader, helpDocument } from './documents';

const page = (path: string, data: FrameData & { helpFilePath?: string }, route: Route): Route => ({
  path,
  data,
  // `data.title` is in capitals, for the bar of a phone. The browser's tab shows it as "Request Details".
  title: (data.title ?? 'Request Details').toLowerCase().replace(/\b\w/g, (letter) => letter.toUpperCase()),
  ...route,
});

const form = { showNavBar: false, isDefaultPageBackground: false } as const;
const list = { showNavBar: false } as const;

// These pages are imported directly: they load together with the first one, and then open without a network.
// prettier-ignore
export const healthSpecialistRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: HealthSpecialistRoute.DASHBOARD },
  page(HealthSpecialistRoute.DASHBOARD, { title: PageTitle.DASHBOARD, activeTab: 'dashboard' }, { component: HealthSpecialistDashboardComponent }),
  page(HealthSpecialistRoute.APPOINTMENTS, { title: PageTitle.APPOINTMENTS, activeTab: 'appointments' }, { component: AppointmentsComponent }),
  page(HealthSpecialistRoute.REQUESTS, { title: PageTitle.REQUESTS, activeTab: 'requests' }, { component: OffersComponent }),
  page(HealthSpecialistRoute.REQUESTS_DETAILS, { showNavBar: false }, { component: RequestDetailsComponent, resolve: { selectedRequest: HealthSpecialistRequestResolver } }),
  page(HealthSpecialistRoute.PROFILE, { ...form, title: PageTitle.PROFILE }, { component: ProfileComponent }),
  page(HealthSpecialistRoute.SET_LOCATION, { ...form, title: PageTitle.SET_LOCATION }, { component: SetLocationComponent }),
  page(HealthSpecialistRoute.AVAILABILITY_STATUS, { ...form, title: PageTitle.AVAILABILITY_STATUS }, { component: AvailabilityStatusComponent }),
  { path: HealthSpecialistRoute.UPDATE_AVAILABILITY, redirectTo: HealthSpecialistRoute.AVAILABILITY_STATUS },
  page(HealthSpecialistRoute.SETTINGS, { ...list, title: PageTitle.SETTINGS, isTabRoute: true }, { component: SettingsComponent, canActivate: [SmallScreenGuard] }),
  page(HealthSpecialistRoute.NOTIFICATIONS, { ...form, title: PageTitle.NOTIFICATIONS, isTabRoute: true }, { component: PushNotificationListComponent, canActivate: [SmallScreenGuard] }),
  page(HealthSpecialistRoute.NOTIFICATION_SETTINGS, { ...form, title: PageTitle.NOTIFICATION_SETTINGS, isTabRoute: true, parentRoute: 'relative' }, { component: NotificationsSettingsComponent, canActivate: [SmallScreenGuard] }),
  page(HealthSpecialistRoute.CONFIGURE_REMINDERS, { ...list, title: PageTitle.CONFIGURE_REMINDERS, isTabRoute: true, parentRoute: HealthSpecialistRoute.SETTINGS }, { component: ConfigureRemindersComponent, canActivate: [SmallScreenGuard] }),
  page('help-page', { ...list, title: PageTitle.HELP, helpFilePath: 'Health Specialist OH/index.htm' }, helpDocument),
  page('help/:id', { ...list, title: 'Help', helpFilePath: 'CommonDocumentLoader' }, documentLoader),
  { path: HealthSpecialistRoute.WILDCARD, redirectTo: HealthSpecialistRoute.DASHBOARD },
];
