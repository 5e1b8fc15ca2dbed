import { Directive, input } from '@angular/core';
import '../foundation/loader';
import type { VxBadge } from '../foundation/badge/vx-badge';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-badge' })
export class VxBadgeProxy extends KitProxy<VxBadge> {
  readonly label = input<string>();
  readonly type = input<VxBadge['type']>();
  readonly disabled = input(false, { transform: flag });
  readonly showLabel = input(false, { transform: flag });
}
