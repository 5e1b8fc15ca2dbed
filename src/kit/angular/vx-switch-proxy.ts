import { Directive, input } from '@angular/core';
import '../pickers/switch/vx-switch';
import type { VxSwitch } from '../pickers/switch/vx-switch';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-switch' })
export class VxSwitchProxy extends KitProxy<VxSwitch> {
  readonly stretch = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
}
