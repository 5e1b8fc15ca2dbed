import { DOCUMENT, inject, Injectable } from '@angular/core';
import '../../../kit/feedback/spinner/vx-spinner';

const id = 'global-spinner';

/** The spinner over the whole page. There is only one: `hide` removes it, no matter how often `show` was called. */
@Injectable({ providedIn: 'root' })
export class LoadingSpinner {
  private readonly document = inject(DOCUMENT);

  show(label = 'Loading'): void {
    if (this.document.getElementById(id)) return;
    const container = this.document.createElement('div');
    container.id = id;
    const spinner = this.document.createElement('vx-spinner');
    spinner.setAttribute('overlay', 'true');
    spinner.setAttribute('label', label);
    container.append(spinner);
    this.document.body.append(container);
  }

  hide(): void {
    this.document.getElementById(id)?.remove();
  }
}
