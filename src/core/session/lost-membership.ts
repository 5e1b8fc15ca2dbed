import {
  type HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, type Observable, tap } from 'rxjs';
import { UserService } from '../clients/user-service';
import { VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { StoredState } from '../state/stored/stored-state';
import { stateOf } from './next-step';
import { organizationLabel } from './organization-label';
import { targetOf } from './request-target';

/**
 * Leads a user out who was deleted or deactivated while signed in: no page of the organization can load any more, however
 * often it is refreshed.
 */
@Injectable()
export class LostMembership implements HttpInterceptor {
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  private readonly injector = inject(Injector);
  private isChecking = false;

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap({
        error: ({ status }: HttpErrorResponse) => {
          if (status === 403 && targetOf(request.url) === 'backend') void this.check();
        },
      }),
    );
  }

  /** A refused call can have other reasons as well. */
  private async check(): Promise<void> {
    const router = this.injector.get(Router);
    const organizationId = this.stored.tab.get('vendorId');
    if (this.isChecking || !organizationId || !router.url.startsWith('/user/')) return;
    this.isChecking = true;
    try {
      if (!(await this.isLost(organizationId)) || this.stored.tab.get('vendorId') !== organizationId) return;
      // What was typed can be saved no more.
      this.stored.tab.set('leaveUnsavedChanges', 'true');
      // The login page opens another organization of the user, or says that there is none.
      await router.navigateByUrl('/login', { replaceUrl: true });
      this.notices.showErrorNotification(`You no longer have access to ${organizationLabel(organizationId)}`);
    } catch (error) {
      console.error(error);
    } finally {
      this.isChecking = false;
    }
  }

  private async isLost(working: string): Promise<boolean> {
    const users = this.injector.get(UserService);
    const id = this.stored.user()?.id ?? '';
    const { data } = await users.getAllVendors(id);
    if (!data?.vendors.some(({ organizationId }) => organizationId.toLowerCase() === working)) return true;
    const { data: user } = await firstValueFrom(users.getUserDetails(id));
    return stateOf(user, undefined) === 'closed';
  }
}
