import { effect, inject, type Type, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ScreenMode } from '../state/frame/screen-mode';
import { RoleHome } from '../session/role-home';

/**
 * Returns whether the component is the page of the route. Only narrow windows show it as a page; wide ones show it in a
 * dialog or popover. If the window becomes wide, the page leads home. Call it in a component's constructor or field.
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
