import { inject, Injectable, Injector, untracked } from '@angular/core';
import { BaseRouteReuseStrategy, type ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { isNaming, wasNaming } from '../state/frame/opened-record';
import { StoredState } from '../stored/stored-state';

/**
 * Keeps open pages while the user stays in one organization. After a change of organization the first navigation builds
 * every page and frame anew, because they show data of the former one.
 */
@Injectable({ providedIn: 'root' })
export class OrganizationRouteReuse extends BaseRouteReuseStrategy {
  private readonly stored = inject(StoredState);
  private readonly injector = inject(Injector);
  /** The organization that the open pages were built for. */
  private builtFor: string | null | undefined;

  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    const router = this.injector.get(Router);
    if (this.builtFor === undefined) this.follow(router);
    // A list may name its record while the change is still under way, and may yet be refused.
    const isSame = isNaming(untracked(router.currentNavigation)) || this.stored.tab.get('vendorId') === this.shown;
    return super.shouldReuseRoute(future, current) && isSame;
  }

  /** In a new tab the first pages open before an organization was chosen. They show the first one of the user. */
  private get shown(): string | null {
    return this.builtFor ?? this.stored.tab.get('Vendors')?.[0]?.organizationId.toLowerCase() ?? null;
  }

  /**
   * Called with the first navigation. The constructor cannot do this, because the router is made after this strategy.
   */
  private follow(router: Router): void {
    this.builtFor = this.stored.tab.get('vendorId');
    router.events.subscribe((event) => {
      if (event instanceof NavigationEnd && !wasNaming(router)) this.builtFor = this.stored.tab.get('vendorId');
    });
  }
}
