import { Directive, input } from '@angular/core';
import '../frame/nav-bar/vx-nav-bar';
import type { VxNavBar } from '../frame/nav-bar/vx-nav-bar';
import { flag, KitProxy } from './kit-proxy';

/**
 * Gives the bar a neutral role. Without one, the bar takes the role of a button, in which screen readers find no tabs.
 */
@Directive({ selector: 'vx-nav-bar', host: { role: 'none' } })
export class VxNavBarProxy extends KitProxy<VxNavBar> {
  readonly condensed = input(false, { transform: flag });
}
