import { inject, Injectable, Injector } from '@angular/core';
import { BaseRouteReuseStrategy, type ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { StoredState } from '../state/stored/stored-state';

/**
 * Keeps open pages while the user moves within one organization. The first navigation after a change of organization
 * builds every page anew, the frames included: what they show belongs to the former one.
 */
@Injectable({ providedIn: 'root' })
export class OrganizationRouteReuse extends BaseRouteReuseStrategy {
  private readonly stored = inject(StoredState);
  private readonly injector = inject(Injector);
  /** The organization that the open pages were built for. */
  private builtFor: string | null | undefined;

  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    if (this.builtFor === undefined) this.follow();
    return super.shouldReuseRoute(future, current) && this.stored.tab.get('vendorId') === this.shown;
  }

  /** The first pages of a new tab open before it has chosen an organization, and show the user's first one. */
  private get shown(): string | null {
    return this.builtFor ?? this.stored.tab.get('Vendors')?.[0]?.organizationId.toLowerCase() ?? null;
  }

  /** Begins with the first navigation, because the router itself needs this strategy to come into being. */
  private follow(): void {
    this.builtFor = this.stored.tab.get('vendorId');
    this.injector.get(Router).events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.builtFor = this.stored.tab.get('vendorId');
    });
  }
}
