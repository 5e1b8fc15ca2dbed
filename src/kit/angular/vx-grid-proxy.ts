import { Directive, input } from '@angular/core';
import '../foundation/grid/vx-grid';
import type { VxGrid } from '../foundation/grid/vx-grid';
import { count, flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-grid' })
export class VxGridProxy extends KitProxy<VxGrid> {
  readonly spacing = input<VxGrid['spacing']>();
  readonly fitContent = input(false, { transform: flag });
  readonly columns = input(undefined, { transform: count });
  readonly rows = input(undefined, { transform: count });
}
