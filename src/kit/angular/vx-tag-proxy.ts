import { Directive, input } from '@angular/core';
import '../pickers/tag/vx-tag';
import type { VxTag } from '../pickers/tag/vx-tag';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-tag' })
export class VxTagProxy extends KitProxy<VxTag> {
  readonly label = input<string>();
  readonly selectable = input(false, { transform: flag });
  readonly removable = input(false, { transform: flag });
  readonly active = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
}
