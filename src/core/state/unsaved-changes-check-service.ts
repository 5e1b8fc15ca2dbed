import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { StateStore } from './state-store';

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

  /** True while the navigation that the user has confirmed is under way. */
  leaveUnsavedChanges = false;
  private navigationUrl = '';
  /** The browser's own way through its history: the page that is left must not come next on it. */
  private isOnHistory = false;
  private currentUrl = '';

  /** Whether the navigation may go on. If not, a dialog asks, and the user's "Ok" repeats the navigation. */
  confirm(nextUrl: string, currentUrl: string): boolean {
    // Guards may lead the confirmed navigation on to another address, and nothing is asked twice.
    if (this.leaveUnsavedChanges) return true;
    this.navigationUrl = nextUrl;
    this.isOnHistory = this.router.currentNavigation()?.trigger === 'popstate';
    this.currentUrl = currentUrl;
    const question = {
      message: 'Your changes will be lost if you click Ok',
      label: 'Warning',
      modalWidth: '320px',
      modalHeight: '200px',
      visible: true,
    };
    this.queue.updateState([...(this.queue.state ?? []), question]);
    return false;
  }

  /**
   * One answer settles every open question: a second one would wait on the next page, and its "Ok" would let that page
   * be left unasked.
   */
  clearModalItem(_item: UnsavedChangesModalItem, isLeaving: boolean): void {
    this.queue.updateState([]);
    if (isLeaving) void this.leave();
    else this.markCurrentTab();
  }

  private async leave(): Promise<void> {
    this.leaveUnsavedChanges = true;
    try {
      await this.router.navigateByUrl(this.navigationUrl, { replaceUrl: this.isOnHistory });
    } finally {
      this.leaveUnsavedChanges = false;
    }
  }

  /** The tab that was pressed has marked itself active, but its page was not opened. Tabs without an id open none. */
  private markCurrentTab(): void {
    const address = this.currentUrl.toLowerCase();
    for (const tab of this.document.querySelectorAll('vx-tab-item[id]')) {
      if (address.includes(tab.id.toLowerCase())) tab.setAttribute('active', 'true');
      else tab.removeAttribute('active');
    }
  }
}
