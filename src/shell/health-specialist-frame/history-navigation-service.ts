import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';

/** Goes back page by page within the application, also where a phone has no history of its own. */
@Injectable({ providedIn: 'root' })
export class HistoryNavigationService {
  private readonly router = inject(Router);
  private readonly historyStack: string[] = [];
  private isListening = false;

  listen(): void {
    if (this.isListening) return;
    this.isListening = true;
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.historyStack.push(event.urlAfterRedirects);
    });
  }

  back(): void {
    this.historyStack.pop();
    void this.router.navigateByUrl(this.historyStack.pop() ?? '/');
  }
}
