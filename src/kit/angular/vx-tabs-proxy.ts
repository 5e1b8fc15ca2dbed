import { Directive, input } from '@angular/core';
import '../frame/tabs/vx-tabs';
import type { VxTabs } from '../frame/tabs/vx-tabs';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-tabs' })
export class VxTabsProxy extends KitProxy<VxTabs> {
  readonly collapsed = input(false, { transform: flag });
  readonly active = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
  readonly fixed = input(false, { transform: flag });
  readonly noArrows = input(false, { transform: flag });
  readonly noScroll = input(false, { transform: flag });
}
