import { inject } from '@angular/core';
import { type Navigation, Router } from '@angular/router';

/**
 * The navigation that opens the calling page, with the state that the former page has passed. Pages within another page
 * are made when that navigation has already ended, so it is then the last successful one.
 */
export function openingNavigation(): Navigation | null {
  const router = inject(Router);
  return router.currentNavigation() ?? router.lastSuccessfulNavigation();
}
