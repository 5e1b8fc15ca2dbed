import { Directive, input } from '@angular/core';
import '../frame/pane/vx-pane';
import type { VxPane } from '../frame/pane/vx-pane';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-pane' })
export class VxPaneProxy extends KitProxy<VxPane> {
  readonly label = input<string>();
  readonly behavior = input<VxPane['behavior']>();
  readonly size = input<string>();
  readonly arrowPosition = input<VxPane['arrowPosition']>();
  readonly maxResizeWidth = input<string>();
  readonly resizable = input(false, { transform: flag });
}
