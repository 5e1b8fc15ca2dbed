import { inject } from '@angular/core';
import { type Navigation, Router } from '@angular/router';

/**
 * The navigation that opens the page which asks for it, with what the former page has handed over. A page within another
 * one is made only once the navigation has ended.
 */
export function openingNavigation(): Navigation | null {
  const router = inject(Router);
  return router.currentNavigation() ?? router.lastSuccessfulNavigation();
}
