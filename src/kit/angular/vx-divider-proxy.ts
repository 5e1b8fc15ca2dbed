import { Directive, input } from '@angular/core';
import '../foundation/divider/vx-divider';
import type { VxDivider } from '../foundation/divider/vx-divider';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-divider' })
export class VxDividerProxy extends KitProxy<VxDivider> {
  readonly spacing = input<VxDivider['spacing']>();
  readonly vertical = input(false, { transform: flag });
}
