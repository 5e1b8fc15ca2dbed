import { effect, inject, type Type, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ScreenMode } from '../state/screen-mode';
import { UtilsService } from '../state/utils-service';

/**
 * Whether a component is the page of its route: wide windows show it within a dialog or a popover instead. When the
 * window becomes wide the page leads home. To be called where the component is made.
 */
export function injectNarrowPage(component: Type<unknown>): boolean {
  const route = inject(ActivatedRoute);
  const screen = inject(ScreenMode);
  const utils = inject(UtilsService);
  const isPage = route.component === component;
  if (isPage) {
    effect(() => {
      if (screen.isDesktopView) untracked(() => utils.navigateToUserHome(route.parent!.snapshot));
    });
  }
  return isPage;
}
