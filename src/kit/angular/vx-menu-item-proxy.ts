import { Directive, input } from '@angular/core';
import type { IconSize } from '../foundation/icon/pictogram';
import '../overlays/menu-item/vx-menu-item';
import type { VxMenuItem } from '../overlays/menu-item/vx-menu-item';
import { flag, KitProxy } from './kit-proxy';
import { KitSwitchAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-menu-item', hostDirectives: [{ directive: KitSwitchAccessor, outputs: ['userChange'] }] })
export class VxMenuItemProxy extends KitProxy<VxMenuItem> {
  readonly label = input<string>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly iconSize = input<IconSize>();
  readonly href = input<string>();
  readonly value = input<string>();
  readonly labelRows = input<VxMenuItem['labelRows']>();
  readonly active = input(false, { transform: flag });
  readonly checkbox = input(false, { transform: flag });
  readonly indeterminate = input(false, { transform: flag });
  readonly toggle = input(true, { transform: flag });
  readonly expanded = input(false, { transform: flag });
  readonly verticalAlignment = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
}
