import { effect, inject, type Type, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ScreenMode } from '../state/frame/screen-mode';
import { RoleHome } from '../session/role-home';

/**
 * Whether a component is the page of its route: wide windows show it within a dialog or a popover instead. The page leads
 * home when the window becomes wide. To be called where the component is made.
 */
export function injectNarrowPage(component: Type<unknown>): boolean {
  const route = inject(ActivatedRoute);
  if (route.component !== component) return false;
  const screen = inject(ScreenMode);
  const home = inject(RoleHome);
  effect(() => {
    if (screen.isDesktopView) untracked(() => home.open(route.parent!.snapshot));
  });
  return true;
}
