import { Directive, input } from '@angular/core';
import '../foundation/text/vx-text';
import type { VxText, TextSize } from '../foundation/text/vx-text';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-text' })
export class VxTextProxy extends KitProxy<VxText> {
  readonly size = input<TextSize>();
  readonly color = input<VxText['color']>();
  readonly href = input<string>();
  readonly disabled = input(false, { transform: flag });
}
