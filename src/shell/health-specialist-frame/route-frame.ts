import { inject, Injectable, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { AppConstants } from '../../core/records/app-constants';
import { HealthSpecialistRoute, PageTitle } from '../../core/records/routes';
import { HistoryNavigationService } from '../../core/session/history-navigation-service';

/** What a route says about the frame around its page. */
export interface FrameData {
  /** Whether a narrow window shows the bar with the main pages; a wide one always does. */
  showNavBar?: boolean;
  /** Names the browser's tab, and the bar of a narrow window where the page has none of its own. */
  title?: string;
  isDefaultPageBackground?: boolean;
  activeTab?: string;
  /** The page exists on phones and tablets only. */
  isTabRoute?: boolean;
  /** Where the Back button leads; "relative" means the page before. Without it, Back leads to the last main page. */
  parentRoute?: string;
}

/** Fits the frame to the page that it shows. */
@Injectable()
export class RouteFrame {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly history = inject(HistoryNavigationService);
  private previousActiveTab: string | undefined;

  readonly title = signal<string>(PageTitle.DEFAULT);
  readonly isNavBarVisible = signal(true);
  readonly isDefaultPageBackground = signal(true);

  private get data(): FrameData {
    return this.route.firstChild?.snapshot.data ?? {};
  }

  handleNavigation(): void {
    const { showNavBar, title, isDefaultPageBackground, activeTab } = this.data;
    this.isNavBarVisible.set(showNavBar ?? true);
    this.title.set(title || PageTitle.DEFAULT);
    this.isDefaultPageBackground.set(isDefaultPageBackground ?? true);
    this.previousActiveTab = activeTab ?? this.previousActiveTab;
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
    if (this.data.isTabRoute && width > AppConstants.SCREENSIZE_DESKTOP) this.handleBackButtonClick();
  }
}
