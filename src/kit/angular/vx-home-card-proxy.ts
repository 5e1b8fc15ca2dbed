import { Directive, input } from '@angular/core';
import '../frame/home-screen/vx-home-card';
import type { VxHomeCard } from '../frame/home-screen/vx-home-card';
import { count, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-home-card' })
export class VxHomeCardProxy extends KitProxy<VxHomeCard> {
  readonly icon = input<string>();
  readonly label = input<string>();
  readonly notifications = input(undefined, { transform: count });
  readonly errors = input(undefined, { transform: count });
}
