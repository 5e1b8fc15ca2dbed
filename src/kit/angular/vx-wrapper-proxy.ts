import { Directive, input } from '@angular/core';
import '../frame/wrapper/vx-wrapper';
import type { VxWrapper } from '../frame/wrapper/vx-wrapper';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-wrapper' })
export class VxWrapperProxy extends KitProxy<VxWrapper> {
  readonly direction = input<VxWrapper['direction']>();
  readonly spacing = input<VxWrapper['spacing']>();
}
