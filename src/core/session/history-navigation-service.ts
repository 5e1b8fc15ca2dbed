import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';

/** The way back through the pages that were visited, since the phone app has no browser around it. */
@Injectable({ providedIn: 'root' })
export class HistoryNavigationService {
  private readonly router = inject(Router);
  private isListening = false;
  /** Oldest first; the last one is the open page. */
  private readonly historyStack: string[] = [];

  /** Begins to remember pages; a frame may say so each time it opens. */
  listen(): void {
    if (this.isListening) return;
    this.isListening = true;
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.historyStack.push(event.urlAfterRedirects);
    });
  }

  /** Removes the page as well to which it leads, because the navigation adds it again. */
  back(): void {
    this.historyStack.pop();
    void this.router.navigateByUrl(this.historyStack.pop() ?? '/');
  }
}
