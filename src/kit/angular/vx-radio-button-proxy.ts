import { Directive, input } from '@angular/core';
import '../foundation/radio/vx-radio-button';
import type { VxRadioButton } from '../foundation/radio/vx-radio-button';
import { flag, KitProxy } from './kit-proxy';
import { KitRadioAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-radio-button', hostDirectives: [{ directive: KitRadioAccessor, outputs: ['userChange'] }] })
export class VxRadioButtonProxy extends KitProxy<VxRadioButton> {
  readonly label = input<string>();
  readonly active = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly neutral = input(false, { transform: flag });
}
