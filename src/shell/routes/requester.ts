import type { Routes } from '@angular/router';
import { OrderDetailsComponent } from '../../service-requests/lists/order-details';
import { RequesterOrdersComponent } from '../../service-requests/lists/requester-orders';
import { SmallScreenGuard } from '../guards/small-screen-guard';
import { documentLoader, helpDocument } from './documents';

// prettier-ignore
export const requesterRoutes: Routes = [
  { path: 'order/:id', title: 'Order Details', component: OrderDetailsComponent },
  { path: 'orders', title: 'My Orders', component: RequesterOrdersComponent },
  { path: 'createorder', title: 'Create Order', loadComponent: () => import('../../service-requests/creation/create-order').then((m) => m.CreateOrderComponent), data: { isAdmin: false } },
  { path: '', pathMatch: 'full', redirectTo: 'orders' },
  { path: 'edit', title: 'Profile', loadComponent: () => import('../../users/own/profile').then((m) => m.ProfileComponent) },
  { path: 'notification-settings', title: 'Notification Settings', loadComponent: () => import('../../notifications/notifications-settings').then((m) => m.NotificationsSettingsComponent), canActivate: [SmallScreenGuard] },
  { path: 'notifications', title: 'Notifications', loadComponent: () => import('../../notifications/push-notification-list').then((m) => m.PushNotificationListComponent), canActivate: [SmallScreenGuard] },
  { path: 'settings', title: 'Settings', loadComponent: () => import('../../notifications/settings').then((m) => m.SettingsComponent), canActivate: [SmallScreenGuard] },
  { path: 'reminders', title: 'Configure Reminders', loadComponent: () => import('../../notifications/configure-reminders').then((m) => m.ConfigureRemindersComponent), canActivate: [SmallScreenGuard] },
  { path: 'help-page', title: 'Help', ...helpDocument, data: { helpFilePath: 'Requester OH/index.htm' } },
  { path: 'remote/help-page', title: 'Help', ...helpDocument, data: { helpFilePath: 'QK_Requester OH/index.htm' } },
  { path: 'help/:id', title: 'Help', ...documentLoader, data: { helpFilePath: 'CommonDocumentLoader' } },
];
