import { Directive, input } from '@angular/core';
import '../frame/access-bar/vx-access-bar';
import type { VxAccessBar } from '../frame/access-bar/vx-access-bar';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-access-bar' })
export class VxAccessBarProxy extends KitProxy<VxAccessBar> {
  readonly label = input<string>();
  readonly logo = input<string>();
  readonly mobile = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
  readonly embedded = input(false, { transform: flag });
  readonly native = input(false, { transform: flag });
  readonly cursorChange = input(false, { transform: flag });
}
