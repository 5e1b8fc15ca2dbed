import { Directive, input } from '@angular/core';
import '../frame/home-screen/vx-home-screen';
import type { VxHomeScreen } from '../frame/home-screen/vx-home-screen';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-home-screen' })
export class VxHomeScreenProxy extends KitProxy<VxHomeScreen> {
  readonly functions = input(false, { transform: flag });
  readonly mobile = input(false, { transform: flag });
}
