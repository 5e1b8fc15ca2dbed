import { Directive, input } from '@angular/core';
import '../pickers/table/vx-table-row';
import type { VxTableRow } from '../pickers/table/vx-table-row';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-table-row' })
export class VxTableRowProxy extends KitProxy<VxTableRow> {
  readonly active = input(false, { transform: flag });
  readonly freeze = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
  readonly expanded = input(false, { transform: flag });
  readonly readonly = input(false, { transform: flag });
}
