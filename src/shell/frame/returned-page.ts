import { DOCUMENT, inject, Injectable } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { LoadPage } from '../../core/state/frame/load-page';
import { isPublicPage } from '../../core/state/frame/public-page';

/**
 * The browser's Back button can show a left page again from memory, with all its data. Keeps such a page hidden until
 * it is clear that the same person is still signed in; otherwise loads the application anew.
 */
@Injectable({ providedIn: 'root' })
export class ReturnedPage {
  private readonly document = inject(DOCUMENT);
  private readonly auth = inject(AuthService);
  private readonly load = inject(LoadPage);

  follow(): void {
    const window = this.document.defaultView!;
    if (isPublicPage()) return;
    window.addEventListener('pagehide', ({ persisted }) => persisted && this.show(false));
    window.addEventListener('pageshow', ({ persisted }) => persisted && void this.check());
  }

  private async check(): Promise<void> {
    if (await this.auth.isStillSignedIn().catch(() => false)) this.show(true);
    else this.load();
  }

  private show(isShown: boolean): void {
    this.document.documentElement.style.visibility = isShown ? '' : 'hidden';
  }
}
