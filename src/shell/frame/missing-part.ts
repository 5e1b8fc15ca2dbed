import { DOCUMENT, inject, Injectable } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { LoadPage } from '../../core/state/frame/load-page';
import { OpenPages } from '../../core/state/editing/open-pages';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { StoredState } from '../../core/state/stored/stored-state';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';

/** The browsers' error messages for a script that could not be loaded. */
const missing = /dynamically imported module|importing a module script failed/i;

/** The name of the main script, which is different in each version. */
const program = /\bmain-\w+\.js\b/;

/**
 * Helps when the code of a page could not be loaded, because the network is gone or a new version has replaced the
 * running one on the server.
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
  /** The address that "Try again" has asked for last. */
  private triedAgain: string | undefined;

  /** Does not end the error: the caller of the navigation still gets it. */
  handle({ url, error }: Pick<NavigationError, 'url' | 'error'>): void {
    // Who has just agreed to lose the changes is not asked again before the application reloads.
    const isConfirmed = this.unsavedChanges.leaveUnsavedChanges;
    if (error instanceof Error && missing.test(error.message)) void this.help(url, isConfirmed);
  }

  private async help(url: string, isConfirmed: boolean): Promise<void> {
    const present = await this.presentVersion();
    const version = present === this.runningVersion() ? undefined : present;
    if (!version) {
      // If the second try fails as well, load the whole application anew: Firefox never asks again for a script that
      // has failed.
      if (present && this.triedAgain === url) return isConfirmed ? this.load(url) : this.reload(url);
      return this.notices.offerToTryAgain(() => {
        this.triedAgain = url;
        void this.router.navigateByUrl(url);
      });
    }
    const isFirstTry = this.stored.tab.get('loadedVersion') !== version;
    this.stored.tab.set('loadedVersion', version);
    if (isFirstTry && !this.pages.areNeeded()) this.load(url);
    else this.notices.offerToTryAgain(() => this.load(url));
  }

  private async reload(url: string): Promise<void> {
    if (this.pages.areNeeded() && !(await this.unsavedChanges.ask()))
      this.notices.offerToTryAgain(() => void this.reload(url));
    else this.load(url);
  }

  private runningVersion(): string | undefined {
    return program.exec([...this.document.scripts].map(({ src }) => src).join(' '))?.[0];
  }

  /** The main script that the server has now; undefined if the server cannot be reached. */
  private async presentVersion(): Promise<string | undefined> {
    try {
      // `ngsw-bypass` asks the server itself: the service worker would answer with the running version.
      const answer = await fetch('index.html?ngsw-bypass', { cache: 'no-store' });
      return answer.ok ? program.exec(await answer.text())?.[0] : undefined;
    } catch {
      return undefined;
    }
  }
}
