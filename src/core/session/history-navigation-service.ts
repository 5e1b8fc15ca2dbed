import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { leaveLastLayer } from '../../kit/overlays/layers/layer-controller';
import { PhoneContainer } from './platform/phone-container';

/** The way back to the page before, for the application's own arrows and for the phone's button. */
@Injectable({ providedIn: 'root' })
export class HistoryNavigationService {
  private readonly container = inject(PhoneContainer, { optional: true });
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  /** Without a page before, as in a new tab, it leads home. */
  back(): void {
    if (this.hasPageBefore()) this.location.back();
    else void this.router.navigateByUrl('/', { replaceUrl: true });
  }

  /** The phone's own Back does what a browser's does. Where there is nothing to go back to, it leaves the app. */
  followDevice(): void {
    this.container?.onBack(() => {
      if (leaveLastLayer()) return;
      if (this.hasPageBefore()) this.location.back();
      else void this.container?.leave();
    });
  }

  /** Older browsers also count pages that are not the application's. */
  private hasPageBefore(): boolean {
    const { navigation } = window as Partial<Window>;
    return navigation?.canGoBack ?? window.history.length > 1;
  }
}
