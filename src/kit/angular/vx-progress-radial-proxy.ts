import { Directive, input } from '@angular/core';
import type { ProgressSize } from '../feedback/progress/vx-progress';
import '../feedback/progress/vx-progress-radial';
import type { VxProgressRadial } from '../feedback/progress/vx-progress-radial';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-progress-radial' })
export class VxProgressRadialProxy extends KitProxy<VxProgressRadial> {
  readonly header = input<string>();
  readonly label = input<string>();
  readonly info = input<string>();
  readonly color = input<string>();
  readonly size = input<ProgressSize>();
  readonly value = input<number>();
  readonly indeterminate = input(false, { transform: flag });
  readonly overlay = input(false, { transform: flag });
}
