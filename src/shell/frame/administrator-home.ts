import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AdminRoute } from '../../core/records/routes';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { Overlays } from '../../core/state/frame/overlays';
import { MenuService } from '../../core/state/frame/menu-service';
import { UiKitModule } from '../../kit/angular';
import { injectHasPreorders, managePages } from './manage-pages';

/** The main navigation of administrators: tabs in a wide window, entries of the drawer in a narrow one. */
@Component({
  selector: 'app-administratorhome',
  imports: [UiKitModule],
  templateUrl: './administrator-home.html',
  styles: ':host { display: block; }',
})
export class AdministratorHomeComponent {
  private readonly router = inject(Router);
  protected readonly screen = inject(ScreenMode);
  private readonly overlays = inject(Overlays);
  protected readonly menu = inject(MenuService);
  protected readonly hasPreorders = injectHasPreorders();
  protected readonly managePages = managePages(this.hasPreorders);

  protected readonly isSupportAdmin = this.router.url.includes('supportadmin');
  /** Both administrations have the same pages, each in its own area. */
  private readonly area = this.isSupportAdmin ? '/user/supportadmin' : '/user/administrator';
  protected readonly isManageProcessOpen = signal(false);

  constructor() {
    this.menu.activeMenuItem();
    this.isManageProcessOpen.set(this.menu.manageProcessMenu);
  }

  /** `page` is the path below the area. */
  protected open(event: Event, page: string): void {
    this.menu.changeActive(event);
    this.overlays.closeNavigation();
    void this.router.navigateByUrl(`${this.area}/${page}`);
  }

  /** On a phone the entry only holds the ones below it. */
  protected navigateInTabView(): void {
    if (!this.screen.isTabView) return;
    this.overlays.closeNavigation();
    const isThere =
      this.menu.manageUsersMenu ||
      this.menu.manageOrderFormsMenu ||
      this.menu.manageTagsMenu ||
      this.menu.manageProcedureMenu ||
      this.menu.manageVendorOrganizationProfileMenu;
    if (!isThere) void this.router.navigateByUrl(`${this.area}/manageprocess/manageusers`);
  }

  protected navigateToReportsBasedOnFeature(event: Event): void {
    this.open(event, `${AdminRoute.REPORTS}/${this.hasPreorders() ? AdminRoute.PREORDER : AdminRoute.USER_REPORTS}`);
  }
}
