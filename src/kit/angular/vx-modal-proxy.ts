import { Directive, input } from '@angular/core';
import '../overlays/modal/vx-modal';
import type { VxModal } from '../overlays/modal/vx-modal';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-modal' })
export class VxModalProxy extends KitProxy<VxModal> {
  readonly label = input<string>();
  readonly modalHeight = input<string>();
  readonly modalWidth = input<string>();
  readonly type = input<VxModal['type']>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly sticky = input(false, { transform: flag });
  readonly visible = input(false, { transform: flag });
}
