import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { homeOf } from '../../core/records/homes';
import { PhoneContainer } from '../../core/session/platform/phone-container';
import { WayBack } from '../../core/state/frame/way-back';
import { FeatureService } from '../../core/state/stored/feature-service';
import { StoredState } from '../../core/state/stored/stored-state';

/** Leads back from a page that was opened from another one, or by itself: from a message, a link, in a new window. */
@Injectable({ providedIn: 'root' })
export class PageBefore {
  private readonly container = inject(PhoneContainer, { optional: true });
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly wayBack = inject(WayBack);
  private readonly stored = inject(StoredState);
  private readonly features = inject(FeatureService);

  /** The arrow of a page. Without a page before, it leads home. */
  open(): void {
    if (this.wayBack.hasPageBefore) return this.location.back();
    const user = this.stored.user();
    void this.router.navigateByUrl((user && homeOf(user.role, this.features.featureFlags)) ?? '/', {
      replaceUrl: true,
    });
  }

  /** The phone's own Back does what a browser's does. Where there is nothing to go back to, it leaves the app. */
  followDevice(): void {
    this.container?.onBack(() => {
      if (this.wayBack.isWithin) this.location.back();
      else void this.container?.leave();
    });
  }
}
