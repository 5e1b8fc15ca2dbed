import { Directive, input } from '@angular/core';
import '../pickers/table/vx-table-cell';
import type { VxTableCell } from '../pickers/table/vx-table-cell';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-table-cell' })
export class VxTableCellProxy extends KitProxy<VxTableCell> {
  readonly minWidth = input<string>();
  readonly columns = input<string | number>();
  readonly colS = input<string | number>();
  readonly colM = input<string | number>();
  readonly icon = input(false, { transform: flag });
  readonly number = input(false, { transform: flag });
  readonly checkbox = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
}
