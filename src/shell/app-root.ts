import { Component, DOCUMENT, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { environment } from '../core/environment';
import { CommonService } from '../core/state/common-service';
import { MenuService } from '../core/state/menu-service';
import { UnsavedChangesCheckService } from '../core/state/unsaved-changes-check-service';
import { UiKitModule } from '../kit/angular';
import { AppLinks } from './frame/app-links';
import { IdleLogout } from './frame/idle-logout';
import { WebUpdate } from './frame/web-update';

/** Holds the pages and whatever may show above every one of them. It lives as long as the application. */
@Component({
  selector: 'app-root',
  imports: [RouterOutlet, UiKitModule],
  templateUrl: './app-root.html',
  styleUrl: './app-root.css',
  host: { '(window:focus)': 'common.unreadNotificationCount$.next(true)', '(window:resize)': 'publishWidth()' },
})
export class AppRootComponent {
  private readonly document = inject(DOCUMENT);
  private readonly menu = inject(MenuService);
  private readonly unsavedChanges = inject(UnsavedChangesCheckService);
  protected readonly common = inject(CommonService);
  protected readonly isLoading = toSignal(this.common.loading$);
  protected readonly modalItems = toSignal(this.unsavedChanges.modalItems$);

  constructor() {
    this.publishWidth();
    this.initializeAccessBar();
    inject(IdleLogout).start();
    inject(AppLinks).addAppOpenUrlForMobile();
    void inject(WebUpdate).checkForNewAppUpdate();
    this.loadGuidance();
  }

  initializeAccessBar(): void {
    this.menu.initializeAccessBar();
  }

  protected publishWidth(): void {
    this.common.screenWidth$.next(window.innerWidth);
  }

  protected answer(item: Parameters<UnsavedChangesCheckService['clearModalItem']>[0], isLeaving: boolean): void {
    this.unsavedChanges.clearModalItem(item, isLeaving);
  }

  private loadGuidance(): void {
    if (!environment.whatfixURL) return;
    const script = this.document.createElement('script');
    script.src = environment.whatfixURL;
    this.document.body.append(script);
  }
}
