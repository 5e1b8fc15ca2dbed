import { Directive, input } from '@angular/core';
import '../pickers/empty-state/vx-empty-state';
import type { VxEmptyState } from '../pickers/empty-state/vx-empty-state';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-empty-state' })
export class VxEmptyStateProxy extends KitProxy<VxEmptyState> {
  readonly label = input<string | null>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly header = input<string | null>();
  readonly dragAndDrop = input(false, { transform: flag });
}
