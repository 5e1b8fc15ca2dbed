import { Directive, input } from '@angular/core';
import '../foundation/button/vx-button';
import type { ButtonColor, ButtonSize, VxButton } from '../foundation/button/vx-button';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-button' })
export class VxButtonProxy extends KitProxy<VxButton> {
  readonly icon = input<string>();
  readonly iconPosition = input<string>();
  readonly label = input<string>();
  readonly size = input<ButtonSize>();
  readonly color = input<ButtonColor>();
  readonly tooltip = input<string>();
  readonly href = input<string>();
  readonly reason = input<string>();
  readonly disabled = input(false, { transform: flag });
}
