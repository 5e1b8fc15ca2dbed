import { Directive, input } from '@angular/core';
import '../foundation/page/vx-page';
import type { VxPage } from '../foundation/page/vx-page';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-page' })
export class VxPageProxy extends KitProxy<VxPage> {
  readonly theme = input<string>();
  readonly scrollable = input(false, { transform: flag });
  readonly flat = input(false, { transform: flag });
  readonly dicom = input(false, { transform: flag });
  readonly noPadding = input(false, { transform: flag });
  readonly pulltorefresh = input(false, { transform: flag });
  readonly refreshing = input(false, { transform: flag });
}
