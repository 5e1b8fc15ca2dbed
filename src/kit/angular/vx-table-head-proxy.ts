import { Directive, input } from '@angular/core';
import '../pickers/table/vx-table-head';
import type { VxTableHead } from '../pickers/table/vx-table-head';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-table-head' })
export class VxTableHeadProxy extends KitProxy<VxTableHead> {
  readonly minWidth = input<string>();
  readonly columns = input<string | number>();
  readonly colS = input<string | number>();
  readonly colM = input<string | number>();
  readonly sortDescending = input(false, { transform: flag });
  readonly sorted = input(false, { transform: flag });
  readonly unsortable = input(false, { transform: flag });
  readonly icon = input(false, { transform: flag });
  readonly number = input(false, { transform: flag });
  readonly checkbox = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
}
