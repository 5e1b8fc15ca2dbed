import { Directive, input } from '@angular/core';
import '../pickers/image-segment/vx-image-text';
import type { VxImageText } from '../pickers/image-segment/vx-image-text';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-image-text' })
export class VxImageTextProxy extends KitProxy<VxImageText> {
  readonly alignment = input<'left' | 'right'>();
}
