import { Directive, input } from '@angular/core';
import '../foundation/card/vx-card';
import type { VxCard } from '../foundation/card/vx-card';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-card' })
export class VxCardProxy extends KitProxy<VxCard> {
  readonly label = input<string>();
  readonly image = input<string>();
  readonly imageContain = input<string>();
  readonly imageIcon = input<string>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly badge = input<string>();
  readonly href = input<string>();
  readonly disabled = input(false, { transform: flag });
  readonly labelRows = input<string>();
  readonly cardHeight = input<string>();
}
