import { Directive, input } from '@angular/core';
import '../feedback/progress/vx-progress';
import type { ProgressSize, VxProgress } from '../feedback/progress/vx-progress';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-progress' })
export class VxProgressProxy extends KitProxy<VxProgress> {
  readonly header = input<string>();
  readonly label = input<string>();
  readonly info = input<string>();
  readonly status = input<string>();
  readonly color = input<string>();
  readonly size = input<ProgressSize>();
  readonly value = input<number>();
  readonly radial = input(false, { transform: flag });
  readonly indeterminate = input(false, { transform: flag });
  readonly paused = input(false, { transform: flag });
  readonly overlay = input(false, { transform: flag });
}
