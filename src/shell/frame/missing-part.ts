import { DOCUMENT, inject, Injectable } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { LoadPage } from '../../core/state/frame/load-page';
import { OpenPages } from '../../core/state/editing/open-pages';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { StoredState } from '../../core/state/stored/stored-state';
import { type NoticeItem, VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';

/** As the browsers say that a file of the program did not come. */
const missing = /dynamically imported module|importing a module script failed/i;

/** The name of the file with which the application begins; each version has another one. */
const program = /\bmain-\w+\.js\b/;

/**
 * A part of the program that a page needs could not be loaded: the network is gone, or a new version has taken the
 * place of the one that runs here.
 */
@Injectable({ providedIn: 'root' })
export class MissingPart {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  private readonly pages = inject(OpenPages);
  private readonly load = inject(LoadPage);
  private readonly unsavedChanges = inject(UnsavedChangesCheckService);
  private notice: NoticeItem | undefined;
  /** The address that "Try again" has asked for last. */
  private triedAgain: string | undefined;

  /** Whoever has asked for the page still hears of the failure. */
  handle({ url, error }: Pick<NavigationError, 'url' | 'error'>): void {
    if (error instanceof Error && missing.test(error.message)) void this.help(url);
  }

  private async help(url: string): Promise<void> {
    const present = await this.presentVersion();
    const version = present === this.runningVersion() ? undefined : present;
    if (!version) {
      // Firefox remembers that a file did not come, and never asks for it again.
      if (present && this.triedAgain === url) return this.reload(url);
      return this.tell(() => {
        this.triedAgain = url;
        void this.router.navigateByUrl(url);
      });
    }
    const isFirstTry = this.stored.tab.get('loadedVersion') !== version;
    this.stored.tab.set('loadedVersion', version);
    if (isFirstTry && !this.pages.areInUse()) this.load(url);
    else this.tell(() => this.load(url));
  }

  private async reload(url: string): Promise<void> {
    if (this.pages.areInUse() && !(await this.unsavedChanges.ask())) this.tell(() => void this.reload(url));
    else this.load(url);
  }

  private tell(run: () => void): void {
    if (this.notice) this.notices.clearNotificationItem(this.notice);
    const notice: NoticeItem = {
      label: 'Error',
      messages: ['This page could not be loaded. Please check your connection.'],
      type: 'error',
      action: {
        label: 'Try again',
        run: () => {
          this.notices.clearNotificationItem(notice);
          run();
        },
      },
    };
    this.notice = notice;
    this.notices.showCustomNotification(notice);
  }

  private runningVersion(): string | undefined {
    return program.exec([...this.document.scripts].map(({ src }) => src).join(' '))?.[0];
  }

  /** The program that the site has now; none when it cannot be reached. */
  private async presentVersion(): Promise<string | undefined> {
    try {
      // Past the service worker, which keeps the version that runs.
      const answer = await fetch('index.html?ngsw-bypass', { cache: 'no-store' });
      return answer.ok ? program.exec(await answer.text())?.[0] : undefined;
    } catch {
      return undefined;
    }
  }
}
