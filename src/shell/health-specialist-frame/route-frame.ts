import { inject, Injectable, signal, type TemplateRef } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { HealthSpecialistRoute, PageTitle } from '../../core/records/routes';
import { HistoryNavigationService } from '../../core/session/history-navigation-service';
import { SharedDataService } from '../../core/state/frame/shared-data-service';

/** What a route says about the frame around its page. */
export interface FrameData {
  /** The bar with the main pages is there; a wide window always has it. */
  showNavBar?: boolean;
  title?: string;
  isDefaultPageBackground?: boolean;
  /** The icons of a narrow access bar: 1 for a way back, 2 for those of the page, else menu and notifications. */
  accessBarSlotType?: 1 | 2;
  activeTab?: string;
  /** The page exists on phones and tablets only. */
  isTabRoute?: boolean;
  /** Where the way back leads, or "relative" for the page before; else it is the last tab. */
  parentRoute?: string;
}

/** Fits the frame to the page that it shows. Pages may then put a title and icons of their own into it. */
@Injectable()
export class RouteFrame {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly shared = inject(SharedDataService);
  private readonly history = inject(HistoryNavigationService);
  private previousActiveTab: string | undefined;
  private shownPage: ActivatedRoute | null = null;

  readonly activeTab = signal<string | undefined>(undefined);
  readonly isDefaultPageBackground = signal(true);
  /** Icons that the frame itself has: menu with notifications, and the way back. */
  templates: { menu?: TemplateRef<unknown>; back?: TemplateRef<unknown> } = {};

  private get data(): FrameData {
    return this.route.firstChild?.snapshot.data ?? {};
  }

  /** An address that opens the same page again leaves the icons alone that the page has put there. */
  handleNavigation(): void {
    const page = this.route.firstChild;
    if (page !== this.shownPage || this.data.accessBarSlotType !== 2) this.setRouteDataProps(this.data);
    this.shownPage = page;
  }

  handleBackButtonClick(): void {
    const { parentRoute } = this.data;
    if (parentRoute === 'relative') {
      this.history.back();
      return;
    }
    const target = parentRoute || this.previousActiveTab || HealthSpecialistRoute.DASHBOARD;
    void this.router.navigate([target], { relativeTo: this.route });
  }

  onWidthChange(width: number): void {
    const { isTabRoute, accessBarSlotType } = this.data;
    if (isTabRoute && width > AppConstants.SCREENSIZE_DESKTOP) this.handleBackButtonClick();
    if (accessBarSlotType !== 2) this.setRouteDataProps(this.data);
  }

  private setRouteDataProps(data: FrameData): void {
    this.shared.healthSpecialistMobileNavBarVisible.updateState(data.showNavBar ?? true);
    this.shared.mobileHeaderTitle.updateState(data.title || PageTitle.DEFAULT);
    this.isDefaultPageBackground.set(data.isDefaultPageBackground ?? true);
    this.setAccessBarSlot(data.accessBarSlotType);
    this.activeTab.set(data.activeTab);
    this.previousActiveTab = data.activeTab ?? this.previousActiveTab;
  }

  private setAccessBarSlot(type: FrameData['accessBarSlotType']): void {
    const own = type === 1 ? this.templates.back : this.templates.menu;
    this.shared.mobileAccessBarSlot.updateState(type === 2 ? null : (own ?? null));
  }
}
