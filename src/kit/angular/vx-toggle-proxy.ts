import { Directive, input } from '@angular/core';
import '../pickers/toggle/vx-toggle';
import type { VxToggle } from '../pickers/toggle/vx-toggle';
import { flag, KitProxy } from './kit-proxy';
import { KitSwitchAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-toggle', hostDirectives: [{ directive: KitSwitchAccessor, outputs: ['userChange'] }] })
export class VxToggleProxy extends KitProxy<VxToggle> {
  readonly label = input<string>();
  readonly active = input(false, { transform: flag });
  readonly neutral = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly manualControlled = input(false, { transform: flag });
}
