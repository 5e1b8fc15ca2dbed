import { inject } from '@angular/core';
import { isPublicPage } from '../../core/public-page';
import { LoadPage } from '../../core/state/frame/load-page';

/**
 * The browser's Back button can show a left page again from memory, with all its data, although the person may have signed
 * out since. Keeps such a page hidden, and loads the application anew.
 */
export function renewReturnedPage(): void {
  const load = inject(LoadPage);
  if (isPublicPage()) return;
  window.addEventListener('pagehide', ({ persisted }) => {
    if (persisted) document.documentElement.style.visibility = 'hidden';
  });
  window.addEventListener('pageshow', ({ persisted }) => persisted && load());
}
