import { Directive, input } from '@angular/core';
import '../foundation/radio/vx-radio-group';
import type { VxRadioGroup } from '../foundation/radio/vx-radio-group';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-radio-group' })
export class VxRadioGroupProxy extends KitProxy<VxRadioGroup> {
  readonly horizontal = input(false, { transform: flag });
}
