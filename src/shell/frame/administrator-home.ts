import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AdminRoute } from '../../core/records/routes';
import { openPage } from '../../core/state/frame/opened-record';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { Overlays } from '../../core/state/frame/overlays';
import { Place } from '../../core/state/frame/place';
import { PlaceDirective } from '../../core/ui/directives/place-directive';
import { kitElements } from '../../kit/angular';
import { injectHasPreorders, managePages } from './manage-pages';

/** The main navigation of administrators: tabs in a wide window, entries of the drawer in a narrow one. */
@Component({
  selector: 'app-administratorhome',
  imports: [kitElements, PlaceDirective],
  templateUrl: './administrator-home.html',
  styles: ':host { display: block; }',
})
export class AdministratorHomeComponent {
  private readonly router = inject(Router);
  protected readonly screen = inject(ScreenMode);
  private readonly overlays = inject(Overlays);
  private readonly place = inject(Place);
  protected readonly hasPreorders = injectHasPreorders();
  protected readonly managePages = managePages(this.hasPreorders);

  protected readonly isSupportAdmin = this.router.url.includes('supportadmin');
  /** Administrators and support administrators have the same pages, at different addresses. */
  private readonly area = this.isSupportAdmin ? '/user/supportadmin' : '/user/administrator';
  protected readonly isManageProcessOpen = signal(this.place.isIn('manageprocess'));

  /** `page` is the path below the area. */
  protected open(page: string): void {
    this.overlays.closeNavigation();
    void openPage(this.router, `${this.area}/${page}`);
  }

  /** Opens the first of the pages, on tablets only: on a phone the entry just shows the pages below it. */
  protected navigateInTabView(): void {
    if (!this.screen.isTabView) return;
    this.overlays.closeNavigation();
    if (!this.place.isIn('manageprocess')) void this.router.navigateByUrl(`${this.area}/manageprocess/manageusers`);
  }

  protected navigateToReportsBasedOnFeature(): void {
    this.open(`${AdminRoute.REPORTS}/${this.hasPreorders() ? AdminRoute.PREORDER : AdminRoute.USER_REPORTS}`);
  }
}
