import { Directive, input } from '@angular/core';
import '../pickers/image-segment/vx-image-segment';
import type { VxImageSegment } from '../pickers/image-segment/vx-image-segment';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-image-segment' })
export class VxImageSegmentProxy extends KitProxy<VxImageSegment> {
  readonly color = input<string>();
  readonly focus = input(false, { transform: flag });
  readonly hideOverlay = input(false, { transform: flag });
}
