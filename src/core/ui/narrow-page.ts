import { effect, inject, type Type, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ScreenMode } from '../state/frame/screen-mode';
import { UtilsService } from '../clients/utils-service';

/**
 * Whether a component is the page of its route: wide windows show it within a dialog or a popover instead. The page leads
 * home when the window becomes wide. To be called where the component is made.
 */
export function injectNarrowPage(component: Type<unknown>): boolean {
  const route = inject(ActivatedRoute);
  if (route.component !== component) return false;
  const screen = inject(ScreenMode);
  const utils = inject(UtilsService);
  effect(() => {
    if (screen.isDesktopView) untracked(() => utils.navigateToUserHome(route.parent!.snapshot));
  });
  return true;
}
