import { Directive, input } from '@angular/core';
import '../foundation/checkbox/vx-checkbox';
import type { VxCheckbox } from '../foundation/checkbox/vx-checkbox';
import { flag, KitProxy } from './kit-proxy';
import { KitSwitchAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-checkbox', hostDirectives: [{ directive: KitSwitchAccessor, outputs: ['userChange'] }] })
export class VxCheckboxProxy extends KitProxy<VxCheckbox> {
  readonly label = input<string>();
  readonly active = input(false, { transform: flag });
  readonly neutral = input(false, { transform: flag });
  readonly indeterminate = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
}
