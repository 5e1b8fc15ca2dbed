import { Directive, input } from '@angular/core';
import '../overlays/drawer/vx-drawer';
import type { DrawerPosition, VxDrawer } from '../overlays/drawer/vx-drawer';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-drawer' })
export class VxDrawerProxy extends KitProxy<VxDrawer> {
  readonly label = input<string>();
  readonly position = input<DrawerPosition>();
  readonly drawerWidth = input<string>();
  readonly sticky = input(false, { transform: flag });
  readonly visible = input(false, { transform: flag });
}
