import type { Routes } from '@angular/router';

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'login', loadComponent: () => import('./login/login').then((m) => m.LoginComponent) },
  { path: 'callback', loadComponent: () => import('./callback/callback').then((m) => m.CallbackComponent) },
];
