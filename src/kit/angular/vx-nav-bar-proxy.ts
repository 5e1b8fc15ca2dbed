import { Directive, input } from '@angular/core';
import '../frame/nav-bar/vx-nav-bar';
import type { VxNavBar } from '../frame/nav-bar/vx-nav-bar';
import { flag, KitProxy } from './kit-proxy';

/** The bar calls itself a button unless it is given a role, and screen readers find no tabs within a button. */
@Directive({ selector: 'vx-nav-bar', host: { role: 'none' } })
export class VxNavBarProxy extends KitProxy<VxNavBar> {
  readonly condensed = input(false, { transform: flag });
}
