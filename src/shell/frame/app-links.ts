import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { PhoneContainer } from '../../core/session/platform/phone-container';
import { Device } from '../../core/state/frame/device';

/** Opens the page that a link into the phone app names. The identity provider returns through such a link, too. */
@Injectable({ providedIn: 'root' })
export class AppLinks {
  private readonly device = inject(Device);
  private readonly container = this.device.isNativeMobileApp() ? inject(PhoneContainer) : undefined;
  private readonly router = inject(Router);
  private readonly location = inject(DOCUMENT).location;

  addAppOpenUrlForMobile(): void {
    this.container?.onAppLink((address) => this.open(address));
  }

  private open(address: string): void {
    if (!address) return;
    const scheme = AppConstants.MobileAppScheme;
    const page = address.startsWith(scheme) ? `/${address.slice(scheme.length)}` : address;
    if (page === this.router.url) this.location.replace(page);
    else void this.router.navigateByUrl(page);
    // The browser in which the user has signed in stays open on iOS only.
    if (this.device.isNativeMobileAppOn('ios')) setTimeout(() => void this.container?.closeBrowser());
  }
}
