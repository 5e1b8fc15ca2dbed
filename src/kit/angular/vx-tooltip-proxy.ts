import { Directive, input } from '@angular/core';
import '../overlays/tooltip/vx-tooltip';
import type { VxTooltip } from '../overlays/tooltip/vx-tooltip';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-tooltip' })
export class VxTooltipProxy extends KitProxy<VxTooltip> {
  readonly label = input<string>();
  readonly title = input<string>();
  readonly variation = input<VxTooltip['variation']>();
  readonly icon = input<string>();
  readonly target = input<VxTooltip['target']>();
  readonly placement = input<VxTooltip['placement']>();
  readonly viewport = input<Element>();
  readonly error = input(false, { transform: flag });
  readonly visible = input(false, { transform: flag });
  readonly delay = input(false, { transform: flag });
  readonly positionFixedAdjustment = input(false, { transform: flag });
}
