import { Directive, input } from '@angular/core';
import '../pickers/switch/vx-switch-item';
import type { VxSwitchItem } from '../pickers/switch/vx-switch-item';
import { flag, KitProxy } from './kit-proxy';
import { KitSwitchAccessor } from './kit-value-accessor';

@Directive({
  selector: 'vx-switch-item',
  hostDirectives: [{ directive: KitSwitchAccessor, outputs: ['userChange'] }],
})
export class VxSwitchItemProxy extends KitProxy<VxSwitchItem> {
  readonly label = input<string>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly value = input<string>();
  readonly active = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
}
