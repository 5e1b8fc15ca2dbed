import type { Routes } from '@angular/router';
import { OrderDetailsComponent } from '../../service-requests/lists/order-details';
import { RequesterOrdersComponent } from '../../service-requests/lists/requester-orders';
import { SmallScreenGuard } from '../guards/small-screen-guard';
import { UnsavedChangesGuard } from '../guards/unsaved-changes-guard';
import { documentLoader, helpDocument } from './documents';

// prettier-ignore
export const requesterRoutes: Routes = [
  { path: 'order/:id', component: OrderDetailsComponent },
  { path: 'orders', component: RequesterOrdersComponent, canDeactivate: [UnsavedChangesGuard] },
  { path: 'createorder', loadComponent: () => import('../../service-requests/creation/create-order').then((m) => m.CreateOrderComponent), canDeactivate: [UnsavedChangesGuard], data: { isAdmin: false } },
  { path: '', pathMatch: 'full', redirectTo: 'orders' },
  { path: 'edit', loadComponent: () => import('../../users/own/profile').then((m) => m.ProfileComponent), canDeactivate: [UnsavedChangesGuard] },
  { path: 'notification-settings', loadComponent: () => import('../../notifications/notifications-settings').then((m) => m.NotificationsSettingsComponent), canActivate: [SmallScreenGuard] },
  { path: 'notifications', loadComponent: () => import('../../notifications/push-notification-list').then((m) => m.PushNotificationListComponent), canActivate: [SmallScreenGuard] },
  { path: 'settings', loadComponent: () => import('../../notifications/settings').then((m) => m.SettingsComponent), canActivate: [SmallScreenGuard] },
  { path: 'reminders', loadComponent: () => import('../../notifications/configure-reminders').then((m) => m.ConfigureRemindersComponent), canActivate: [SmallScreenGuard] },
  { path: 'help-page', ...helpDocument, data: { helpFilePath: 'Requester OH/index.htm' } },
  { path: 'remote/help-page', ...helpDocument, data: { helpFilePath: 'QK_Requester OH/index.htm' } },
  { path: 'help/:id', ...documentLoader, data: { helpFilePath: 'CommonDocumentLoader' } },
];
