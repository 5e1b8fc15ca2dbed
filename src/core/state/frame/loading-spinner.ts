import { afterNextRender, DOCUMENT, inject, Injectable, Injector } from '@angular/core';
import '../../../kit/feedback/spinner/vx-spinner';

const id = 'global-spinner';

/** How long the cover waits for the page at most, in milliseconds: a page with a fault in it is never drawn. */
const patience = 1000;

/** The spinner over the whole page. There is only one: `hide` ends it, no matter how often `show` was called. */
@Injectable({ providedIn: 'root' })
export class LoadingSpinner {
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private isShown = false;

  show(label = 'Loading'): void {
    if (this.isShown) return;
    this.isShown = true;
    this.remove();
    const container = this.document.createElement('div');
    container.id = id;
    const spinner = this.document.createElement('vx-spinner');
    spinner.setAttribute('overlay', 'true');
    spinner.setAttribute('label', label);
    container.append(spinner);
    this.document.body.append(container);
  }

  /**
   * Covers the page until it shows what has come of the wait. Otherwise a press could reach the button of something that
   * is done already, and do it again.
   */
  hide(): void {
    this.isShown = false;
    const end = (): void => void (this.isShown || this.remove());
    afterNextRender(end, { injector: this.injector });
    setTimeout(end, patience);
  }

  private remove(): void {
    this.document.getElementById(id)?.remove();
  }
}
