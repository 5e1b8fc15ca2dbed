import { DOCUMENT, effect, inject, Injectable, signal } from '@angular/core';
import { isPublicPage } from '../frame/public-page';
import { StoredState } from '../stored/stored-state';
import { OpenPages } from './open-pages';
import { UnsavedChangesCheckService } from './unsaved-changes-check-service';

/** What begins or ends something unsaved. */
const gestures = ['input', 'click', 'keyup'];

/** Asks before typed work is lost where no navigation does: when a dialog closes, and when the browser leaves. */
@Injectable({ providedIn: 'root' })
export class TypedWork {
  private readonly document = inject(DOCUMENT);
  private readonly window = this.document.defaultView!;
  private readonly stored = inject(StoredState);
  private readonly pages = inject(OpenPages);
  private readonly unsavedChanges = inject(UnsavedChangesCheckService);
  private readonly gesture = signal(0);

  constructor() {
    effect(() => {
      // Some pages take over a change only after a while, which their signals tell.
      this.gesture();
      this.look();
    });
  }

  follow(): void {
    this.document.addEventListener('layer-leaving', (event) => void this.hold(event as CustomEvent<() => void>));
    // The page first takes over what was typed.
    const lookNext = (): unknown => setTimeout(() => this.gesture.update((count) => count + 1));
    for (const name of gestures) this.document.addEventListener(name, lookNext, { capture: true });
  }

  private async hold(event: CustomEvent<() => void>): Promise<void> {
    const layer = event.target as Element;
    // A form with a question of its own knows better whether anything would be lost.
    if (layer.querySelector('app-lost-edits-question') || !this.pages.isTypedIn(layer)) return;
    event.preventDefault();
    if (!(await this.unsavedChanges.ask())) return;
    this.pages.giveUp(layer);
    event.detail();
  }

  /** Browsers that find such a listener may not keep the page for the way back, so it is there only when needed. */
  private look(): void {
    this.pages.tellTabs(this.pages.areNeeded());
    if (this.pages.areNeeded()) this.window.addEventListener('beforeunload', this.askBrowser);
    else this.window.removeEventListener('beforeunload', this.askBrowser);
  }

  private readonly askBrowser = (event: Event): void => {
    // After a sign-out nothing can be saved any more, and the user was asked before it. Customers never sign in.
    if ((this.stored.user() || isPublicPage()) && this.pages.areNeeded()) event.preventDefault();
  };
}
