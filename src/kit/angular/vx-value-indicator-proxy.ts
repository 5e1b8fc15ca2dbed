import { Directive, input } from '@angular/core';
import '../feedback/value-indicator/vx-value-indicator';
import type { VxValueIndicator } from '../feedback/value-indicator/vx-value-indicator';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-value-indicator' })
export class VxValueIndicatorProxy extends KitProxy<VxValueIndicator> {
  readonly label = input<string>();
  readonly value = input<string>();
  readonly unit = input<string>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly status = input<string>();
  readonly size = input<VxValueIndicator['size']>();
}
