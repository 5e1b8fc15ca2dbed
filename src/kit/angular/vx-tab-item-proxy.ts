import { Directive, input } from '@angular/core';
import '../frame/tabs/vx-tab-item';
import type { VxTabItem } from '../frame/tabs/vx-tab-item';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-tab-item' })
export class VxTabItemProxy extends KitProxy<VxTabItem> {
  readonly label = input<string>();
  readonly name = input<string>();
  readonly info = input<string>();
  readonly href = input<string>();
  readonly icon = input<string>();
  readonly size = input<'m' | 'l'>();
  readonly badge = input<string>();
  readonly patient = input(false, { transform: flag });
  readonly active = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly sticky = input(false, { transform: flag });
  readonly closable = input(false, { transform: flag });
}
