import { DOCUMENT, inject, Injectable } from '@angular/core';
import { type NavigationBehaviorOptions, Router } from '@angular/router';
import { StateStore } from '../frame/state-store';

/** One question to the user, as a dialog shows it. */
export interface UnsavedChangesModalItem {
  message: string;
  label: string;
  modalWidth: string;
  modalHeight: string;
  visible: boolean;
}

/** Asks before a page with unsaved changes is left. */
@Injectable({ providedIn: 'root' })
export class UnsavedChangesCheckService {
  private readonly router = inject(Router);
  private readonly document = inject(DOCUMENT);
  private readonly queue = new StateStore<readonly UnsavedChangesModalItem[]>([]);
  readonly modalItems$ = this.queue.state$;

  /** True while a navigation runs that the user has confirmed. */
  leaveUnsavedChanges = false;
  private settle: ((isLeaving: boolean) => void) | undefined;

  /** Returns whether the navigation may go on. If not, a dialog asks, and "Ok" starts the same navigation again. */
  confirm(nextUrl: string, currentUrl: string): boolean {
    // Ask only once, even if guards redirect the confirmed navigation.
    if (this.leaveUnsavedChanges) return true;
    // After the browser's Back button, replace the page that is left. Otherwise the next Back would lead to it again.
    const navigation = this.router.currentNavigation();
    const extras = { replaceUrl: navigation?.trigger === 'popstate', info: navigation?.extras.info };
    void this.ask().then((isLeaving) => {
      if (isLeaving) void this.leave(nextUrl, extras);
      else this.markCurrentTab(currentUrl);
    });
    return false;
  }

  /** Asks whether unsaved changes may be lost. An older question that is still open counts as cancelled. */
  ask(): Promise<boolean> {
    this.settle?.(false);
    const question = {
      message: 'Your changes will be lost if you click Ok',
      label: 'Warning',
      modalWidth: '320px',
      modalHeight: '200px',
      visible: true,
    };
    this.queue.updateState([...(this.queue.state ?? []), question]);
    return new Promise((resolve) => (this.settle = resolve));
  }

  /**
   * One answer closes all open questions. Otherwise an old one would show on the next page, and its "Ok" would leave
   * that page without asking.
   */
  clearModalItem(_item: UnsavedChangesModalItem, isLeaving: boolean): void {
    this.queue.updateState([]);
    this.settle?.(isLeaving);
  }

  private async leave(url: string, extras: NavigationBehaviorOptions): Promise<void> {
    this.leaveUnsavedChanges = true;
    try {
      await this.router.navigateByUrl(url, extras);
    } finally {
      this.leaveUnsavedChanges = false;
    }
  }

  /**
   * The pressed tab has marked itself active although its page was not opened: mark the tab of the open page again.
   * Tabs without an id open no page.
   */
  private markCurrentTab(url: string): void {
    const address = url.toLowerCase();
    for (const tab of this.document.querySelectorAll('vx-tab-item[id]')) {
      if (address.includes(tab.id.toLowerCase())) tab.setAttribute('active', 'true');
      else tab.removeAttribute('active');
    }
  }
}
