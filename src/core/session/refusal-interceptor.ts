import type { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { type Observable, tap } from 'rxjs';
import { targetOf } from './request-target';

/** Has somebody look into it when the backend refuses a call. Loaded only then, because hardly anybody needs it. */
@Injectable()
export class RefusalInterceptor implements HttpInterceptor {
  private readonly injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap({
        error: ({ status }: HttpErrorResponse) => {
          // Users whose role has changed are not found any more under the former one.
          const isRefused = status === 403 || (status === 404 && request.url.includes('/user/api/'));
          if (isRefused && targetOf(request.url) === 'backend') void this.check().catch(console.error);
        },
      }),
    );
  }

  private async check(): Promise<void> {
    const { LostMembership } = await import('./lost-membership');
    await this.injector.get(LostMembership).check();
  }
}
