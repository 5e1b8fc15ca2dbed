import { FetchBackend, HttpBackend, type HttpEvent, type HttpRequest } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { from, type Observable, switchMap } from 'rxjs';
import { Device } from '../../state/frame/device';
import { PhoneContainer } from './phone-container';

/** Sends requests the phone's own way in the phone app, but for the application's files, which lie within the app. */
@Injectable()
export class PlatformHttpBackend extends HttpBackend {
  private readonly browser = inject(FetchBackend);
  private readonly phone = inject(Device).isNativeMobileApp() ? inject(PhoneContainer) : undefined;

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const { phone } = this;
    if (!phone || request.url.startsWith('assets/')) return this.browser.handle(request);
    return from(phone.ready).pipe(switchMap(() => phone.transport.handle(request)));
  }
}
