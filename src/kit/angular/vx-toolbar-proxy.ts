import { Directive, input } from '@angular/core';
import '../pickers/toolbar/vx-toolbar';
import type { VxToolbar } from '../pickers/toolbar/vx-toolbar';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-toolbar' })
export class VxToolbarProxy extends KitProxy<VxToolbar> {
  readonly orientation = input<'horizontal' | 'vertical'>();
  readonly inSegmentTheme = input(false, { transform: flag });
}
