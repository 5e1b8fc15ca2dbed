import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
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

  /** True while the navigation that the user has confirmed is under way. */
  leaveUnsavedChanges = false;
  private settle: ((isLeaving: boolean) => void) | undefined;

  /** Whether the navigation may go on. If not, a dialog asks, and the user's "Ok" repeats the navigation. */
  confirm(nextUrl: string, currentUrl: string): boolean {
    // Guards may lead the confirmed navigation on to another address, and nothing is asked twice.
    if (this.leaveUnsavedChanges) return true;
    // The browser's own way through its history: the page that is left must not come next on it.
    const replaceUrl = this.router.currentNavigation()?.trigger === 'popstate';
    void this.ask().then((isLeaving) => {
      if (isLeaving) void this.leave(nextUrl, replaceUrl);
      else this.markCurrentTab(currentUrl);
    });
    return false;
  }

  /** Whether the user lets unsaved changes be lost. Whatever was asked before is answered with "Cancel". */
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
   * One answer settles every open question: a second one would wait on the next page, and its "Ok" would let that page
   * be left unasked.
   */
  clearModalItem(_item: UnsavedChangesModalItem, isLeaving: boolean): void {
    this.queue.updateState([]);
    this.settle?.(isLeaving);
  }

  private async leave(url: string, replaceUrl: boolean): Promise<void> {
    this.leaveUnsavedChanges = true;
    try {
      await this.router.navigateByUrl(url, { replaceUrl });
    } finally {
      this.leaveUnsavedChanges = false;
    }
  }

  /** The tab that was pressed has marked itself active, but its page was not opened. Tabs without an id open none. */
  private markCurrentTab(url: string): void {
    const address = url.toLowerCase();
    for (const tab of this.document.querySelectorAll('vx-tab-item[id]')) {
      if (address.includes(tab.id.toLowerCase())) tab.setAttribute('active', 'true');
      else tab.removeAttribute('active');
    }
  }
}
