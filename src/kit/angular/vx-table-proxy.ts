import { Directive, input } from '@angular/core';
import '../pickers/table/vx-table';
import type { VxTable } from '../pickers/table/vx-table';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-table' })
export class VxTableProxy extends KitProxy<VxTable> {
  readonly lwidth = input<string>();
  readonly rwidth = input<string>();
  readonly mwidth = input<string>();
  readonly selectionMode = input<string>();
  readonly freeze = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
  readonly readonly = input(false, { transform: flag });
  readonly multiselect = input(false, { transform: flag });
}
