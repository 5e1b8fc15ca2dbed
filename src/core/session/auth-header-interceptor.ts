import {
  type HttpEvent,
  type HttpHandler,
  HttpClient,
  HttpHeaders,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { defer, type Observable, switchMap } from 'rxjs';
import { environment } from '../environment';
import { targetOf } from './request-target';
import { StoredState } from '../state/stored-state';

/** Says to the backend who asks, and for which organization. */
@Injectable()
export class AuthHeaderInterceptor implements HttpInterceptor {
  private readonly stored = inject(StoredState);
  private readonly injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const target = targetOf(request.url);
    if (target === 'tessel') return this.handleTesselRequests(request, next);
    // A public link brings the key that counts, also while somebody is signed in.
    if (target === 'other' || request.headers.has('token')) return next.handle(request);
    return this.handleOrvantaRequests(request, next);
  }

  /** The working organization of this tab; without one, the first that is known. */
  async getVendorId(): Promise<string> {
    const working = this.stored.tab.get('vendorId');
    if (working) return working;
    const user = await this.stored.get('loggedInUserObj');
    if (user) return user.vendorName ?? '';
    return this.stored.tab.get('Vendors')?.[0]?.organizationId.toLowerCase() ?? '';
  }

  /** Replaces all headers while somebody is signed in. */
  handleOrvantaRequests(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return defer(() => Promise.all([this.getVendorId(), this.stored.get('token')])).pipe(
      switchMap(([vendorId, token]) => {
        if (!token) return next.handle(request);
        const headers = new HttpHeaders({ Authorization: `Bearer ${token}`, 'vendor-id': vendorId });
        return next.handle(request.clone({ headers }));
      }),
    );
  }

  /** Each request fetches a token of its own, by way of the backend. */
  handleTesselRequests(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const base = environment.apiBaseUrl.replace(/\/+$/, '');
    return this.injector
      .get(HttpClient)
      .get<{ access_token: string }>(`${base}${environment.tesselFuncURL}/tessel_token`)
      .pipe(
        switchMap(({ access_token }) => next.handle(request.clone({ setHeaders: { Authorization: access_token } }))),
      );
  }
}
